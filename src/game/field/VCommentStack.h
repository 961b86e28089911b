#pragma once

#include "game/match/MatchPhase.h"
#include "runtime/Color.h"
#include "ui/Container.h"

namespace game {

// The last comments of a match, the newest at the bottom. They fade by the match clock, whatever the speed of a replay.
class VCommentStack : public Container {
public:
    static constexpr unsigned MAX_LINES = 5;

    void addComment(const MatchComment& comment);
    // Called in every frame with the match clock, in milliseconds. Clears the stack if the clock has gone back by more
    // than a moment.
    void update(double matchTime);
    // Hides lines above y, where something else is shown.
    void setTop(double y);
    void cleanup() override;
    void setW(double w) override;

    static Color getCommentColor(const MatchComment& comment);

protected:
    void construct() override;

private:
    class Line;
    Ref<Line> retrieveLine();
    void showLines();

    std::vector<Ref<Line>> _lines; // newest first, then faded ones to be used again
    unsigned _visible = 0; // number of lines that have not faded
    double _time = 0; // match clock of the last update
    double _top = 0;
};

}
