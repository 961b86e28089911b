/*
 * Asks SDL for the density and desktop size of display 0, with 96 dpi and 1920 by 1080 in place of
 * what it can't tell.
 */
#include "runtime/display/Screen.h"

#include <SDL.h>

namespace runtime {

Screen Screen::read()
{
    const bool started = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
    float dpi = 0;
    SDL_DisplayMode mode {};
    const bool known = SDL_GetDisplayDPI(0, &dpi, nullptr, nullptr) == 0 && dpi > 0;
    const bool sized = SDL_GetDesktopDisplayMode(0, &mode) == 0 && mode.w > 0;
    // SDL counts the starts of a subsystem, so video goes on if it was already running.
    if (started)
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
    return { known ? dpi : 96.0, sized ? mode.w : 1920.0, sized ? mode.h : 1080.0 };
}

}
