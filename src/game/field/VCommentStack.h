#pragma once

#include "game/match/MatchPhase.h"
#include "runtime/Color.h"
#include "ui/Container.h"

namespace game {

// The last comments of a match, the newest at the bottom. They fade on the clock of the match, however fast that runs.
class VCommentStack : public Container {
public:
    static constexpr unsigned MAX_LINES = 5;

    void addComment(const MatchComment& comment);
    // The time on that clock, in every frame. Further back than a moment it clears the stack.
    void update(double matchTime);
    // Lines further up don't show: something else lies there.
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

    std::vector<Ref<Line>> _lines; // the newest first
    unsigned _visible = 0;
    double _time = 0;
    double _top = 0;
};

}
