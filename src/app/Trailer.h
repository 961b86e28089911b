#pragma once

#include "app/Poster.h"

namespace app {

// A short video advertisement: the camera zooms in on the picture.
class Trailer : public Poster {
public:
    Trailer();

    // Returns true if the trailer was watched to its end.
    Promise<bool> play();
    void reposition() override;

private:
    Group* _time; // the sign in the corner
    TextBox* _left; // remaining seconds
};

}
