#pragma once

#include "edition/Forward.h"
#include "runtime/display/Quad.h"
#include "ui/IfGiven.h"
#include "ui/ListOf.h"
#include "ui/ProgressBar.h"
#include "ui/Timer.h"

namespace edition {

// Lets the manager choose the next play from his game plans, between two downs of a match. While he waits for the other
// side, the selector is a narrow strip.
class VUSStrategySelector : public Container {
public:
    static constexpr double HEIGHT = 380; // while the manager chooses

    using Groups = std::vector<Ref<StrategyGroup>>;
    struct Data {
        IfGiven<std::optional<Groups>> groups {}; // std::nullopt while the manager only waits
        // Remaining time. 0 hides the selector and clears the groups; absent starts the former time anew.
        IfGiven<Millis> time {};
        IfGiven<bool> home {}; // the manager's team is the home side
        IfGiven<bool> invert {}; // the sides of the field are swapped
        IfGiven<bool> kicks {}; // without a choice, the team kicks; absent for false
        IfGiven<Ref<Strategy>> called {}; // the play that the manager has chosen already; null or absent for none
        IfGiven<Fn<void(Ref<Strategy>)>> selectFn {};
    };

    void setup(const Data& data);
    void resize(double width, double height) override;

    bool chooses() const { return bool(_groups); }
    bool home() const { return _home; }
    bool invert() const { return _invert; }

protected:
    void construct() override;

private:
    void showPlan();
    void showTime();
    void select(const Ref<Strategy>& play);
    void layOut();
    void layOutWaiting();

    std::optional<Groups> _groups;
    Millis _time { 0 }; // for the choice when it was first shown, which fills the bar
    bool _home = true;
    bool _invert = false;
    Fn<void(Ref<Strategy>)> _selectFn;
    Ref<Strategy> _selectedStrategy; // the play that was chosen last

    Ref<ListOf<StrategyGroup, InfiniteCarousel>> _tabs;
    Quad* _background = nullptr;
    Ref<Text> _title;
    Ref<ProgressBar> _progress;
    Ref<Timer> _timer;
    Ref<ListOf<Strategy, InfiniteCarousel>> _strategies;
    Ref<Button> _previous; // scrolls to the first play
    Ref<Button> _next; // scrolls to the last play
};

}
