#pragma once

#include "game/Forward.h"
#include "ui/Container.h"
#include "ui/Image.h"
#include "ui/Text.h"
#include "ui/TouchListener.h"

namespace game {

class VTeamName;

// Shows the scores of a match, one above the other, or "vs" before its end and for null.
class VTournamentMatchScore : public Container {
public:
    static constexpr double WIDTH = 26;

    void setMatch(const Ref<Match>& match);
    void setH(double h) override;

protected:
    void construct() override;

private:
    Text* _vs = nullptr;
    Text* _dom = nullptr;
    Text* _ext = nullptr;
};

// A card for a match in the tree of a tournament.
class VTournamentMatchItem : public Container {
public:
    // Called after a tap, unless the clubs of the match aren't known yet.
    Fn<void(const Ref<Match>&)> clickFn;

    // Sets the match, or null if its clubs aren't known yet.
    void setMatch(Ref<Match> match);
    void setW(double w) override;
    void setH(double h) override;

protected:
    void construct() override;
    void onDispose() override;

private:
    void update();

    Ref<Match> _match;
    Handle _onMatch;
    Ref<Image> _background;
    VTeamName* _dom = nullptr;
    VTeamName* _ext = nullptr;
    VTournamentMatchScore* _score = nullptr;
    Ref<TouchListener> _touch;
};

}
