#pragma once

struct SDL_Window;

namespace runtime {

// What the desktop has made of a window. Under X11, SDL misses changes that it hasn't asked for, and takes a maximised
// window for an ordinary one after it was minimised, so these ask the desktop.
bool fillsScreen(SDL_Window* window); // in full screen, without bars
bool isMaximized(SDL_Window* window);

// Begins or ends the full screen, and waits until the desktop has done so, but not longer than a second. Throws if SDL
// refuses.
void setFillsScreen(SDL_Window* window, bool fills);

}
