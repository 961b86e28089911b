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
    // Called in every frame with the match clock. Clears the stack if the clock has gone back by more than a moment.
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

    std::vector<Ref<Line>> _lines; // newest first
    unsigned _visible = 0;
    double _time = 0;
    double _top = 0;
};

}
