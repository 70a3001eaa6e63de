/*
 * Uses the desktop's clipboard while SDL's video part is running, and otherwise a string that only
 * this process sees.
 */
#include "engine/device/Clipboard.h"

#include <SDL.h>

#include <memory>

static std::string ownText;

std::string Clipboard::text() {
    if (!SDL_WasInit(SDL_INIT_VIDEO)) return ownText;
    std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void Clipboard::text(const std::string& value) {
    if (SDL_WasInit(SDL_INIT_VIDEO))
        SDL_SetClipboardText(value.c_str());
    else
        ownText = value;
}
