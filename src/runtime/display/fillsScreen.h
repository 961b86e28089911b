#pragma once

struct SDL_Window;

namespace runtime {

// Returns whether the window is in full screen. Under X11, SDL only knows what it has asked for, not what the desktop
// has started or ended, so this asks the desktop.
bool fillsScreen(SDL_Window* window);

}
