#include "engine/sound/Clip.h"

#define STB_VORBIS_HEADER_ONLY
#include <stb/stb_vorbis.h>

#include <algorithm>
#include <cstdlib>
#include <string_view>

#include "engine/base/Log.h"
#include "engine/resources/Resources.h"

static constexpr float longest = 1;  // seconds that are kept as samples. Decoding them takes about a millisecond

ClipReader::ClipReader(const std::string& file)
    : decoder(
          stb_vorbis_open_memory(reinterpret_cast<const uint8_t*>(file.data()), int(file.size()), nullptr, nullptr)) {}

ClipReader::~ClipReader() {
  if (decoder) stb_vorbis_close(decoder);
}

void ClipReader::Describe(Clip& clip) const {
  const stb_vorbis_info info = stb_vorbis_get_info(decoder);
  clip.channels = std::min(info.channels, 2);
  clip.rate = int(info.sample_rate);
  clip.length = stb_vorbis_stream_length_in_samples(decoder);
  const stb_vorbis_comment tags = stb_vorbis_get_comment(decoder);
  size_t loopLength = 0;
  for (int i = 0; i < tags.comment_list_length; ++i) {
    const std::string_view tag = tags.comment_list[i];
    if (tag.starts_with("LOOPSTART=")) clip.loopFrom = std::strtoul(tag.data() + 10, nullptr, 10);
    if (tag.starts_with("LOOPLENGTH=")) loopLength = std::strtoul(tag.data() + 11, nullptr, 10);
  }
  clip.loopTo = std::min(clip.loopFrom + loopLength, clip.length);
}

void ClipReader::GoTo(size_t sample) {
  stb_vorbis_seek(decoder, unsigned(sample));
}

size_t ClipReader::Read(int16_t* into, size_t count, int channels) {
  size_t done = 0;
  while (done < count) {
    const int read = stb_vorbis_get_samples_short_interleaved(decoder, channels, into + done * size_t(channels),
                                                              int((count - done) * size_t(channels)));
    if (read <= 0) break;
    done += size_t(read);
  }
  return done;
}

std::shared_ptr<const Clip> Clip::Read(const std::string& path) {
  std::optional<std::string> file = Resources::ReadFile(path);
  if (!file) return nullptr;
  auto clip = std::make_shared<Clip>();
  ClipReader reader(*file);
  if (reader.IsOpen()) reader.Describe(*clip);
  if (clip->length == 0) {
    Log::Error(path + ": this is no Ogg Vorbis sound.");
    return nullptr;
  }
  clip->name = std::filesystem::path(path).stem();
  if (clip->Seconds() > longest || clip->Loops()) {
    clip->file = std::move(*file);
    return clip;
  }
  clip->samples.resize(clip->length * size_t(clip->channels));
  clip->length = reader.Read(clip->samples.data(), clip->length, clip->channels);
  clip->samples.resize(clip->length * size_t(clip->channels));
  return clip;
}
