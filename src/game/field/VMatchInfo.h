#pragma once

#include "game/Forward.h"
#include "ui/Container.h"
#include "ui/Text.h"

namespace game {

// The score of a match and its clock.
class VMatchInfo : public Container {
public:
    void setup(const Match& match);
    void updateScore(unsigned home, unsigned away);
    void updateTimer(double time);

protected:
    void construct() override;
    enum class Letters { Light, Dark };
    // From one edge to another of the plate's picture.
    Text* addCell(double x, double width, Letters letters);
    // The plate ends before it, else.
    void showLastCell(bool shown);

private:
    Image* _plate = nullptr;
    Text* _home = nullptr;
    Text* _score = nullptr;
    Text* _away = nullptr;
    Text* _clock = nullptr;
};

}
