#pragma once

#include "game/Forward.h"
#include "ui/Button.h"
#include "ui/FrameListener.h"
#include "ui/IfGiven.h"

namespace game {

// The next match of the club, or the one that is played now; before a season the days until it starts.
class VNextMatch : public Button {
public:
    struct Data {
        IfGiven<Ref<Match>> match {};
        // Days until the league starts, for a club without a match. At 0, the title stays as it was.
        IfGiven<int> diffDays {};
        IfGiven<Action> clickFn {};
    };
    void setup(const Data& data);
    void cleanup() override;
    const Ref<Match>& match() const { return _match; }
    // Shows the clock of a live match, in milliseconds; 0 hides it. If the match isn't live, shows its date instead.
    void updateTimer(double time = 0);

protected:
    void construct() override;

private:
    void update();
    void showState(bool live);

    Text* _title = nullptr;
    Text* _date = nullptr;
    Text* _timer = nullptr;
    Ref<FrameListener> _frames;
    double _untilUpdate = 0; // seconds until the date is updated
    double _lastTime = 0; // the clock that updateTimer() was given last

    Ref<Match> _match;
    int _diffDays = 0;
    Handle _onMatch;
};

}
