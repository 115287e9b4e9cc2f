#include "engine/sound/Speakers.h"

#include <SDL.h>

Speakers::Speakers(int rate, std::function<void(float*, int)> fill) : fill(std::move(fill)) {
  SDL_InitSubSystem(SDL_INIT_AUDIO);
  SDL_AudioSpec wanted{};
  wanted.freq = rate;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = 1024;  // 21 ms
  wanted.userdata = this;
  wanted.callback = [](void* self, uint8_t* bytes, int length) {
    static_cast<Speakers*>(self)->fill(reinterpret_cast<float*>(bytes), length / int(2 * sizeof(float)));
  };
  device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
  if (device) SDL_PauseAudioDevice(device, 0);
}

Speakers::~Speakers() {
  if (device) SDL_CloseAudioDevice(device);
  SDL_QuitSubSystem(SDL_INIT_AUDIO);
}
