/*
 * Shows a countdown and, while there is something to choose, a carousel of plan tabs above one
 * with the plays of the selected plan. setup() stores the state, picks a tab and calls showPlan(),
 * which fills the plays and lays everything out; a change of tab calls showPlan() too. A tapped
 * play goes through select() to _selectFn. Whether _groups has a value decides between the full
 * layout and the waiting strip. _time is the length of the whole bar, while the timer holds what
 * is left.
 */
#include "edition/VUSStrategySelector.h"

#include "core/Lang.h"
#include "edition/VUSStrategyItem.h"
#include "edition/VUSStrategySelectorTab.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/strategy/StrategyGroup.h"
#include "ui/Room.h"

#include <algorithm>

namespace edition {

constexpr double TAB_WIDTH = 200, TAB_HEIGHT = 45, TAB_GAP = 4, TAB_PITCH = TAB_WIDTH + TAB_GAP;
constexpr double TIME_WIDTH = 400, WAITING_TIME_WIDTH = 110;
constexpr double BACKGROUND_ALPHA = 0.9;
constexpr Millis SCROLL_TIME = 500ms;

void VUSStrategySelector::construct()
{
    Container::construct();
    auto& theme = G::theme();
    _background = &add<Quad>(1, 1, 0);
    _background->setAlpha(BACKGROUND_ALPHA);
    _background->setY(TAB_HEIGHT);
    _tabs = add<ListOf<StrategyGroup, InfiniteCarousel>>(
        InfiniteContainer::rowsOf<VUSStrategySelectorTab>(), TAB_WIDTH, TAB_GAP);
    _tabs->setX(2 * theme.gap);
    _tabs->setH(TAB_HEIGHT);
    _tabs->signalChange.listen(life(), [this] { showPlan(); });
    _title = put(theme.createTextWhite());

    const auto& frame = theme.insetTexture;
    _progress = add<ProgressBar>();
    _progress->addBackground(theme.createScaleGridImage(frame));
    _progress->addBar(theme.createScaleGridImage({ theme.texture("progress_bar_blue"), frame.scale9Grid }));
    _progress->addLabel(theme.createTextWhite());
    _progress->resize(TIME_WIDTH, frame.texture->height());
    _timer = make<Timer>(Ref(_progress->label()));
    // Rounds up, so that a second that has begun still counts as a whole one.
    _timer->formatter = [](Millis left) { return G::lang().number(std::ceil(left / 1s)) + G::lang().t("lib.time.s"); };
    _timer->signalUpdate.listen(life(), [this] { showTime(); });

    _strategies = add<ListOf<Strategy, InfiniteCarousel>>(
        [this] { return make<VUSStrategyItem>(this); }, Theme::buttonMediumW, theme.gap);
    _strategies->select = [this](const Ref<Strategy>& play) { select(play); };
    _previous = put(theme.createButtonSwitch());
    // Mirrors the arrow. With the pivot at its right edge, the flipped button still extends to the
    // right of its x position instead of to the left.
    _previous->setPivotX(_previous->w());
    _previous->setScaleX(-1);
    _previous->click = [this] { _strategies->scrollTo(0, 0, SCROLL_TIME); };
    _next = put(theme.createButtonSwitch());
    _next->click = [this] { _strategies->scrollTo(-_strategies->contentW(), 0, SCROLL_TIME); };
    setVisible(false);
}

void VUSStrategySelector::setup(const Data& data)
{
    data.groups.applyTo(_groups);
    Millis left = _time;
    data.time.applyTo(left);
    // A choice first shown with 30 s and again with 12 s keeps max(30, 12) = 30, so the bar goes
    // on at 12 / 30 = 0.4. A time of 0 resets the length for the next choice.
    _time = left > 0ms ? std::max(_time, left) : 0ms; // the bar doesn't grow when a choice is shown again
    if (_time <= 0ms)
        _groups.reset();
    data.home.applyTo(_home);
    data.invert.applyTo(_invert);
    data.selectFn.applyTo(_selectFn);
    // Read with value() instead of applyTo(), so that a call without a play drops the former
    // choice.
    _selectedStrategy = data.called.value();

    const auto groups = _groups.value_or(Groups());
    const auto hasCalled = [this](const Ref<StrategyGroup>& plan) {
        return std::ranges::count(plan->strategies, _selectedStrategy) > 0;
    };
    // When a choice is shown again, its tabs stay: the manager may tap where he has tapped before.
    const auto isShown = [shown = _tabs->selected()](
                             const Ref<StrategyGroup>& plan) { return shown && plan->groupId == shown->groupId; };
    // Looks for the plan whose tab was selected before, then for one that contains the called
    // play, and else takes the first. Plans are compared by groupId, so a new object for the same
    // plan still matches. The former selection is read before the tabs are filled again.
    auto plan = std::ranges::find_if(groups, isShown);
    if (plan != groups.end()) {
        _tabs->refill(groups);
    } else {
        plan = std::ranges::find_if(groups, hasCalled);
        _tabs->show(groups);
    }
    _tabs->setSelectedIndex(groups.empty() ? -1 : plan == groups.end() ? 0 : int(plan - groups.begin()));
    // Called directly too, since the plays or the called play may have changed while the tab index
    // stays the same.
    showPlan();
    _title->setText(G::lang().t(!_groups               ? "strategy.action.wait"
            : data.kicks.value() && !_selectedStrategy ? "strategy.action.select.kick"
                                                       : "strategy.action.select"));
    // The timer is set before showTime(), which reads the time left from it.
    _timer->setTime(left);
    showTime();
    layOut();
    setVisible(_time > 0ms);
}

// The check avoids a division by zero while no time is set.
void VUSStrategySelector::showTime() { _progress->setProgress(_time > 0ms ? _timer->time() / _time : 0); }

void VUSStrategySelector::showPlan()
{
    const int index = _tabs->selectedIndex();
    // Scrolls so that the neighbours of the selected tab are visible.
    const double offset = -_tabs->content().x(), left = std::max(0.0, TAB_PITCH * (index - 1));
    // This is the least scroll offset that shows the next tab in full. For index 3, a width of 600
    // and longer content, it is 204 * 4 + 200 - 600 = 416, while left is 204 * 2 = 408. From
    // offset 0 the tabs thus scroll to 416. If three tabs don't fit, the right neighbour is
    // preferred on the way right.
    const double right = std::min(_tabs->contentW(), TAB_PITCH * (index + 1) + TAB_WIDTH) - _tabs->w();
    if (right > offset)
        _tabs->scrollTo(-right, 0, SCROLL_TIME);
    else if (left < offset)
        _tabs->scrollTo(-left, 0, SCROLL_TIME);

    const auto plan = _tabs->selected();
    const auto plays = plan ? plan->strategies : std::vector<Ref<Strategy>>();
    const auto called = std::ranges::find(plays, _selectedStrategy);
    // When a plan is shown again, its plays stay where the manager may just tap.
    const auto& former = _strategies->items();
    // One play in common is enough to count as the same plan. The comparison has to come before
    // the list is filled, as former refers to the list's own items.
    const bool isSame = std::find_first_of(plays.begin(), plays.end(), former.begin(), former.end()) != plays.end();
    isSame ? _strategies->refill(plays) : _strategies->show(plays);
    // A called play that belongs to another plan leaves no play selected here, but
    // _selectedStrategy keeps it for when its tab is shown.
    _strategies->setSelectedIndex(_selectedStrategy && called != plays.end() ? int(called - plays.begin()) : -1);
    layOut();
}

void VUSStrategySelector::select(const Ref<Strategy>& play)
{
    _selectedStrategy = play;
    // Replaces the title about a kick, which setup() shows only as long as no play is chosen.
    _title->setText(G::lang().t("strategy.action.select"));
    _selectFn(play);
}

void VUSStrategySelector::resize(double width, double height)
{
    Container::resize(width, height);
    layOut();
}

void VUSStrategySelector::layOut()
{
    const double gap = G::theme().gap, room = w() - 4 * gap;
    _tabs->setVisible(chooses());
    _strategies->setVisible(chooses());
    if (!chooses())
        return layOutWaiting();
    // With too little room, as before the first resize(), the controls stay where they are.
    if (!(room > 0 && h() > TAB_HEIGHT))
        return;
    _tabs->setW(room);
    fill(*_background, { 0, TAB_HEIGHT, w(), h() - TAB_HEIGHT });
    _title->setX(0);
    _title->setWidth(w());
    _title->setY(TAB_HEIGHT + gap);
    _progress->setW(TIME_WIDTH);
    _progress->setPosition(half(w() - TIME_WIDTH), _title->y() + _title->height() + gap);

    const double top = _progress->y() + _progress->h() + gap;
    // n tiles have n - 1 gaps between them, so one gap is taken off. Without tiles the result is
    // negative, and the clamp below makes it 1.
    const double all = _strategies->count() * (Theme::buttonMediumW + gap) - gap;
    _strategies->resize(std::clamp(all, 1.0, room), std::max(1.0, h() - gap - top));
    _strategies->setPosition(half(w() - _strategies->w()), top);
    _next->setX(w() - _next->w());
    for (const auto& arrow : { _previous, _next }) {
        // The arrows appear only if the tiles don't all fit.
        arrow->setVisible(all > room);
        arrow->setY(top + half(_strategies->h() - arrow->h()));
    }
}

void VUSStrategySelector::layOutWaiting()
{
    const double gap = G::theme().gap;
    Room strip { 0, 0, w(), h() };
    fill(*_background, strip);
    _progress->setW(WAITING_TIME_WIDTH);
    ui::place(*_progress, strip.takeRight(WAITING_TIME_WIDTH + gap));
    // The title gets what the countdown leaves of the strip.
    spread(*_title, strip);
    // layOut() hides the two carousels in this state, but the arrows may still be visible from the
    // last choice.
    _previous->setVisible(false);
    _next->setVisible(false);
}

}
