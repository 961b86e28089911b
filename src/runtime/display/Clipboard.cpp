/*
 * Passes text to and from SDL's clipboard, freeing SDL's copy after reading and turning a nonzero
 * result on writing into an exception.
 */
#include "runtime/display/Clipboard.h"

#include <SDL.h>

#include <memory>
#include <stdexcept>

namespace runtime {

std::string Clipboard::text()
{
    const std::unique_ptr<char, void (*)(void*)> text(SDL_GetClipboardText(), SDL_free);
    return text ? text.get() : "";
}

void Clipboard::setText(const std::string& text)
{
    if (SDL_SetClipboardText(text.c_str()))
        throw std::runtime_error(std::string("The clipboard takes no text: ") + SDL_GetError());
}

}
