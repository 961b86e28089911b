#pragma once

struct SDL_Window;

namespace runtime {

// What the desktop has made of a window. Under X11, SDL misses changes that it hasn't asked for, and takes a maximised
// window for an ordinary one after it was minimised, so these ask the desktop.
bool fillsScreen(SDL_Window* window); // in full screen, without bars
bool isMaximized(SDL_Window* window);

}
