#include "runtime/display/windowStates.h"

#include <SDL.h>
#include <SDL_syswm.h>
#include <X11/Xatom.h>

#include <algorithm>
#include <memory>
#include <stdexcept>

namespace runtime {

// Returns whether the window has the state of this name, or this flag if the desktop isn't X11.
static bool has(SDL_Window* window, const char* state, unsigned flag)
{
    SDL_SysWMinfo system;
    SDL_VERSION(&system.version);
    if (!SDL_GetWindowWMInfo(window, &system) || system.subsystem != SDL_SYSWM_X11)
        return SDL_GetWindowFlags(window) & flag;
    constexpr long MOST = 64;
    auto* const display = system.info.x11.display;
    Atom type = 0;
    int format = 0;
    unsigned long count = 0, left = 0;
    unsigned char* found = nullptr;
    XGetWindowProperty(display, system.info.x11.window, XInternAtom(display, "_NET_WM_STATE", False), 0, MOST, False,
        XA_ATOM, &type, &format, &count, &left, &found);
    const std::unique_ptr<unsigned char, int (*)(void*)> states(found, XFree);
    const auto* const first = reinterpret_cast<const Atom*>(found);
    return std::find(first, first + count, XInternAtom(display, state, False)) != first + count;
}

bool fillsScreen(SDL_Window* window) { return has(window, "_NET_WM_STATE_FULLSCREEN", SDL_WINDOW_FULLSCREEN); }

bool isMaximized(SDL_Window* window)
{
    return has(window, "_NET_WM_STATE_MAXIMIZED_HORZ", SDL_WINDOW_MAXIMIZED)
        && has(window, "_NET_WM_STATE_MAXIMIZED_VERT", SDL_WINDOW_MAXIMIZED);
}

static void request(SDL_Window* window, bool fullscreen)
{
    if (SDL_SetWindowFullscreen(window, fullscreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0) != 0)
        throw std::runtime_error(SDL_GetError());
}

void setFillsScreen(SDL_Window* window, bool fills)
{
    // SDL ends only a full screen that it knows of, and the desktop may have begun this one.
    if (!fills && fillsScreen(window))
        request(window, true);
    request(window, fills);
    // SDL itself waits only a tenth of a second. Until the full screen has begun, the window would look as if the
    // desktop had ended it.
    constexpr int PAUSE = 10, MOST = 1000; // milliseconds
    for (int waited = 0; fillsScreen(window) != fills && waited < MOST; waited += PAUSE)
        SDL_Delay(PAUSE);
}

}
