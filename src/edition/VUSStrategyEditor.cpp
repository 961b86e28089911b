/*
 * Adds a choice of receiver to the play editor and puts its controls in a row below the field. The
 * choice is stored only as the flight of the ball: passTo() starts it at the passer and ends it at
 * the receiver, and indexOfReceiver() finds the receiver again from that end point. An index in
 * the list and a place in the formation differ by PASSER.
 */
#include "edition/VUSStrategyEditor.h"

#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/field/Field.h"
#include "game/field/FieldBall.h"
#include "game/field/FieldPlayer.h"
#include "game/field/FieldTeam.h"
#include "game/strategy/Strategy.h"
#include "game/view/VSelectItem.h"

namespace edition {

constexpr double TARGET_WIDTH = 160;
constexpr double PLAN_WIDTH = 228, NAME_WIDTH = 180; // least widths

void VUSStrategyEditor::addControls()
{
    _vfield->zoom = 1;
    _receivers = put(G::theme().createHorizontalSelect<VSelectItem>());
    _receivers->setName("target");
    // In the list of places, the receivers follow the passer.
    _receivers->signalClick.listen(life(), [this] {
        // Index 0 stands for "Auto"; index 2 gives place 5 + 2 = 7.
        const int chosen = _receivers->selectedIndex();
        passTo(chosen ? PASSER + chosen : AUTO);
    });
}

void VUSStrategyEditor::setup(const Data& data)
{
    VStrategyEditor::setup(data);
    // passTo() uses field() without a check, so the list must not react to taps while there is
    // none.
    _receivers->setTouchable(field() && field()->isStrategy());
}

void VUSStrategyEditor::showControls()
{
    _receivers->setVisible(strategy()->offensive);
    if (!strategy()->offensive)
        return;
    // The list is filled first, because indexOfReceiver() searches as many players as the list has
    // items.
    fillReceivers();
    _receivers->setSelectedIndex(indexOfReceiver());
}

void VUSStrategyEditor::layOut(Room inner)
{
    const double gap = G::theme().gap;
    Room foot = inner.takeBottom(_saveButton->h(), gap);
    fill(*_vfield, inner);
    ui::place(*_helpButton, foot);
    for (const auto& button : { _saveButton, _testButton })
        spread(*button, foot.takeRight(Theme::buttonSmallW, gap));
    if (_receivers->visible())
        spread(*_receivers, foot.takeRight(TARGET_WIDTH, gap));
    // The name of the play gets the free width first, up to twice its least width. The choice of the plan gets the
    // rest.
    const double room = foot.width - _helpButton->w() - NAME_WIDTH - PLAN_WIDTH - 2 * gap;
    // With 300 to spare, the name gets 180 + 180 = 360 and the plan 228 + 120 = 348. With nothing
    // to spare, both keep their least widths.
    spread(*_nameInput, foot.takeRight(NAME_WIDTH + std::clamp(room, 0.0, NAME_WIDTH), gap));
    spread(*_group, foot.takeRight(PLAN_WIDTH + std::clamp(room - NAME_WIDTH, 0.0, PLAN_WIDTH)));
}

void VUSStrategyEditor::passTo(int place)
{
    Field& drawing = *field();
    const auto& players = drawing.teams.front()->players;
    const auto ball = drawing.balls.empty() ? make<FieldBall>(drawing) : drawing.balls.front();
    // Ball and player point at each other, so the former holder's link is cut before the ball
    // moves to the passer or is dropped.
    if (ball->player)
        ball->player->ball = nullptr;
    // For AUTO the list of balls stays empty, which indexOfReceiver() reads as index 0.
    drawing.balls.clear();
    if (place != AUTO) {
        auto& passer = *players.at(PASSER);
        const auto& receiver = *players.at(std::size_t(place));
        ball->t = 0;
        ball->x = passer.x;
        ball->y = passer.y;
        ball->dx = receiver.x - passer.x;
        ball->dy = receiver.y - passer.y;
        ball->player = &passer;
        passer.ball = ball;
        drawing.addBall(ball);
    }
    update();
}

void VUSStrategyEditor::fillReceivers()
{
    const Value& places = C::FORMATIONS()[strategy()->type];
    std::vector<std::string> targets { "Auto" };
    // Starts right after the passer, so that item 1 is place PASSER + 1, as passTo() and
    // indexOfReceiver() assume.
    for (std::size_t place = PASSER + 1; place < places.size(); ++place)
        targets.emplace_back(places[place]["post"].text());
    _receivers->show(targets);
}

int VUSStrategyEditor::indexOfReceiver() const
{
    if (!field() || field()->balls.empty())
        return 0;
    const auto& ball = *field()->balls.front();
    const auto& players = field()->teams.front()->players;
    for (int index = 1; index < int(_receivers->items().size()); ++index) {
        const auto& player = *players[std::size_t(PASSER + index)];
        // If two receivers stand on the same spot, the first in the list is returned.
        if (player.x == ball.x + ball.dx && player.y == ball.y + ball.dy)
            return index;
    }
    return -1;
}

}
