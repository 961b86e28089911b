#include "edition/VUSMatchViewer.h"

#include "core/MathUtils.h"
#include "edition/VUSMatchInfo.h"
#include "edition/VUSStrategySelector.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/field/Field.h"
#include "game/match/Match.h"
#include "game/team/Team.h"
#include "runtime/Tween.h"

namespace edition {

constexpr double LINE_WIDTH = 0.5, LINE_ALPHA = 0.6; // in field units
constexpr Color SCRIMMAGE_COLOR = 0x043da4, FIRST_DOWN_COLOR = 0xf2aa00;

void VUSMatchViewer::init()
{
    VMatchViewer::init();
    // The lines are on the grass, below everything else.
    const auto addLine = [this](Color color, int index) {
        const auto line = make<Quad>(LINE_WIDTH, C::FIELD_HEIGHT(), color);
        line->setAlpha(LINE_ALPHA);
        line->setVisible(false);
        vfield().container().insertChild(line, index);
        return line;
    };
    _scrimmage = addLine(SCRIMMAGE_COLOR, 1);
    _firstDown = addLine(FIRST_DOWN_COLOR, 2);
    _selector = add<VUSStrategySelector>();
}

Ref<VMatchInfo> VUSMatchViewer::createInfo() { return _info = make<VUSMatchInfo>(); }

void VUSMatchViewer::setup(const Data& data)
{
    VMatchViewer::setup(data);
    if (!field())
        return;
    _onPhase = field()->signalPhase.listen(
        shown(), [this](int down, double start, double objective) { showPhase(down, start, objective); });
    showPhase(field()->phase, field()->start, field()->objective);
    _onChoice = field()->signalStrategy.listen(shown(), [this] { showChoice(); });
    showChoice();
}

void VUSMatchViewer::showChoice()
{
    const auto& match = field()->match;
    const auto& choice = field()->choice;
    // The page may have been closed when the former choice ended.
    if (std::exchange(_choiceEnd, choice.end) != choice.end)
        _selector->setup({ .time = 0ms });
    const auto plans = choice.groups ? std::optional(choice.groups()) : std::nullopt;
    const bool isEmpty = plans && plans->empty(); // the manager has ticked no play that he could call
    _selector->setup({ .groups = plans,
        .time = isEmpty ? 0ms : choice.left(),
        .home = match && match->dom->team && match->dom->team->me,
        .invert = field()->rtl(),
        .kicks = choice.kicks,
        .called = choice.called,
        .selectFn = [this, shown = field()](const Ref<Strategy>& play) { selectStrategyFn(shown, play); } });
    resize(w(), h());
}

void VUSMatchViewer::layOut(Room inner)
{
    VMatchViewer::layOut(inner);
    layOutChoice();
}

// While the manager only waits, the selector is a narrow strip, so that the field stays visible.
void VUSMatchViewer::layOutChoice()
{
    if (_selector->chooses()) {
        _selector->resize(w(), VUSStrategySelector::HEIGHT);
        const double middle = innerT() + half(innerH() - _selector->h());
        // With a small field, the selector covers neither the clubs with their buttons nor the score with the down.
        _selector->setPosition(0, fullscreen() ? middle : h() - _selector->h());
        _info->setY(std::min(_info->y(), _selector->y() - _info->h()));
        hideCommentsAbove(_selector->y() + _selector->h());
        return;
    }
    hideCommentsAbove(0);
    const double gap = G::theme().gap;
    Room strip { { vfield().x() + gap, vfield().y() + gap, vfield().w() - 2 * gap, _info->h() } };
    if (fullscreen())
        strip.takeLeft(_info->w(), gap);
    fill(*_selector, strip);
}

void VUSMatchViewer::showPhase(int down, double start, double objective)
{
    _info->updatePhase(down, std::max(nearest(std::abs(objective - start)), 1.0));
    const bool glides = _firstDown->visible() && _firstDown->x() != 0;
    for (const auto& [line, x] : { std::pair(_scrimmage, start), std::pair(_firstDown, objective) }) {
        endTweensOf(*line); // a replay may have jumped to another phase
        tween(*line, glides ? 400ms : 0ms).to(X, isSet(x) ? x : 0);
        line->setVisible(!MathUtils::isNaN(objective));
    }
}

}
