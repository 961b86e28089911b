#pragma once

#include "app/Poster.h"

namespace app {

// A short film: the camera nears the picture, and the game's name comes.
class Trailer : public Poster {
public:
    Trailer();

    // True when it was watched to its end.
    Promise<bool> play();
    void reposition() override;

private:
    Group* _time;
    TextBox* _left; // seconds
};

}
