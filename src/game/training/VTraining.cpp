/*
 * Shows the players to train beside a column that holds either the kinds of training or, while one
 * runs, a ball and a countdown. setup() stores the callbacks, replaces the kinds if new ones are
 * given and calls show(), which reads the remaining time from the team. showRemaining() sets the
 * timer and switches the column. When the timer completes, the page is updated and then _endFn is
 * called.
 */
#include "game/training/VTraining.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/team/Team.h"
#include "game/training/VPlayerTrainingItem.h"
#include "game/training/VTrainingItem.h"
#include "ui/ButtonToggle.h"

namespace game {

VTraining::VTraining()
    : VPlayerSelectPage(VPlayerTrainingItem::canTrain)
{
}

void VTraining::init()
{
    VPage::init();
    auto& theme = G::theme();
    const Lang& lang = G::lang();
    addList(theme.createListOf<VPlayerTrainingItem>());
    _allocate = put(theme.createButtonMain(lang.t("training.autoAssign"), theme.texture("icon_training")));
    _allocate->alignRight = true;
    _allocate->setW(Theme::buttonLargeW);
    _allocate->click = [this] { return _allocateFn(team()->selectedPlayers()); };

    _types = add<ListOf<Box>>(InfiniteContainer::rowsOf<VTrainingItem>(), VTrainingItem::HEIGHT, theme.gap);
    _types->setName("trainings");
    // The position in the list is passed on as the type, so the entries have to keep the order of
    // the configured types.
    _types->select = [this] { _trainingFn(unsigned(_types->selectedIndex()), team()->selectedPlayers()); };
    _instant = put(theme.createButton(lang.t("training.premium.title")));
    _instant->setW(Theme::buttonLargeW);
    _ball = add<Image>(theme.texture("training_ball", "misc2"));
    _inProgress = put(theme.createTextWhite());
    _inProgress->setText(lang.t("training.inProgress"));
    _remaining = put(theme.createTextWhite());
    for (const auto& text : { _inProgress, _remaining })
        text->setWidth(Theme::buttonLargeW);
    _timer = make<Timer>(_remaining);
    _timer->signalComplete.listen(life(), [this] {
        update();
        _endFn();
    });
}

void VTraining::setup(const Data& data)
{
    data.trainingFn.applyTo(_trainingFn);
    data.selectPlayerFn.applyTo(_selectPlayerFn);
    data.allocateFn.applyTo(_allocateFn);
    data.instantTrainingFn.applyTo(_instant->click);
    data.endFn.applyTo(_endFn);
    // If no types are given, the list keeps its entries.
    if (data.trainingTypes.isGiven()) {
        const Value types = data.trainingTypes.value();
        std::vector<Ref<Box>> entries;
        for (const Value& type : types.items())
            entries.push_back(make<Box>(type));
        _types->show(entries);
    }
    setTeam(data.team);
    show();
}

void VTraining::show()
{
    if (!team())
        return;
    // This can be 0 while the timer still has, say, 200 ms left. The timer then runs on to its
    // end, and a later call brings back the types.
    const double remaining = team()->trainingRemainingTime();
    // A timer that was set to 0 wouldn't report the end of the training.
    if (remaining > 0 || _timer->time() <= 0ms)
        showRemaining(remaining);
    _players->refill(team()->players);
    showMarks();
    // Asks for the whole team rather than the marked players, so the button also works when only
    // unmarked ones have points.
    _allocate->setEnabled(team()->hasTrainingPoints());
}

// With 5000 the types are hidden and the ball and both texts shown; with 0 it is the reverse. The
// two groups share the same place, so they must not be visible together.
void VTraining::showRemaining(double milliseconds)
{
    _timer->setTime(milliseconds * 1ms);
    _types->setVisible(milliseconds <= 0);
    for (auto* part : each(_ball, _inProgress, _remaining))
        part->setVisible(milliseconds > 0);
}

void VTraining::cleanup()
{
    VPlayerSelectPage::cleanup();
    // Ends the countdown without a report, so _endFn isn't called for a page that has been left.
    showRemaining(0);
}

void VTraining::layOut(Room inner)
{
    // The right column is taken first and at full height, so the bar at the foot spans only the
    // list. The two texts meet at half the page's height, with the ball above them.
    const double gap = G::theme().gap;
    Room column = inner.takeRight(Theme::buttonLargeW, gap);
    ui::place(*_instant, column.takeBottom(_instant->h(), gap));
    fill(*_types, column);
    _inProgress->setY(half(h()) - _inProgress->height());
    _remaining->setY(half(h()));
    for (const auto& text : { _inProgress, _remaining })
        text->setX(column.x);
    _ball->setPosition(column.x + half(column.width - _ball->width()), _inProgress->y() - gap - _ball->height());

    Room foot = inner.takeBottom(_allocate->h(), gap);
    ui::place(*_allocate, foot, HorizontalAlign::Right);
    ui::place(*_selectAll, foot);
    fill(*_players, inner);
}

}
