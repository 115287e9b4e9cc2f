#include "engine/input/Clipboard.h"

#include <SDL.h>

#include <memory>

static std::string own;  // where there is no display, the game can still paste what it copied

std::string Clipboard::Text() {
  if (!SDL_WasInit(SDL_INIT_VIDEO)) return own;
  const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
  return text ? text.get() : "";
}

void Clipboard::SetText(const std::string& text) {
  own = text;
  if (SDL_WasInit(SDL_INIT_VIDEO)) SDL_SetClipboardText(text.c_str());
}
