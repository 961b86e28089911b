#pragma once

#include "game/Forward.h"
#include "ui/Container.h"
#include "ui/Text.h"

namespace game {

// A plate with the score and the clock of a match.
class VMatchInfo : public Container {
public:
    void setup(const Match& match);
    void updateScore(unsigned home, unsigned away);
    // Takes the real milliseconds since the start, and shows them in game time.
    void updateTimer(double time);

protected:
    void construct() override;
    enum class Letters { Light, Dark };
    // Adds a text to the plate. `x` and `width` are in points of the plate's picture.
    Text* addCell(double x, double width, Letters letters);
    // Shows or hides the empty cell right of the clock, in which a subclass may add a text.
    void showLastCell(bool shown);

private:
    Image* _plate = nullptr;
    Text* _home = nullptr;
    Text* _score = nullptr;
    Text* _away = nullptr;
    Text* _clock = nullptr;
};

}
