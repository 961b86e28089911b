/*
 * Draws a match as a card with two clubs, one above the other, and their scores or "vs" at the
 * right. setMatch() takes a new match and listens to it, and each signal fills the card again
 * through update(). Cards are reused for other matches, so nothing of the former one may remain.
 */
#include "game/tournament/VTournamentMatchItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/match/Match.h"
#include "game/team/VTeamName.h"

namespace game {

constexpr double PADDING = 12;
constexpr Color RUNNING = 0x8fd92c;

void VTournamentMatchScore::construct()
{
    Container::construct();
    auto settings = G::theme().textSettingsWhite;
    for (auto* text : { &_vs, &_dom, &_ext }) {
        // The three texts share one width and place; setMatch() decides which of them can be seen.
        settings.horizontalAlign = text == &_vs ? HorizontalAlign::Center : HorizontalAlign::Right;
        const auto made = put(G::theme().createText(settings));
        made->setWidth(WIDTH);
        *text = made.get();
    }
    setW(WIDTH);
}

void VTournamentMatchScore::setMatch(const Ref<Match>& match)
{
    const bool finished = match && match->hasResult();
    _vs->setVisible(!finished);
    _vs->setText(G::lang().t("match.vs"));
    _vs->setColor(match && match->running ? RUNNING : WHITE);
    // The scores are emptied instead of hidden, so nothing lies over the "vs".
    _dom->setText(finished ? std::to_string(match->dom->score) : "");
    _ext->setText(finished ? std::to_string(match->ext->score) : "");
}

void VTournamentMatchScore::setH(double h)
{
    Container::setH(h);
    _vs->setY(half(h - _vs->height()));
    _ext->setY(h - _ext->height());
}

void VTournamentMatchItem::construct()
{
    Container::construct();
    _background = put(G::theme().createScaleGridImage(G::theme().flatTexture));
    _dom = &add<VTeamName>();
    _ext = &add<VTeamName>();
    _score = &add<VTournamentMatchScore>();
    _touch = make<TouchListener>(this);
    _touch->click = [this] {
        // A match without an id can't be opened, and a card without a callback ignores the tap.
        if (_match && _match->matchId && clickFn)
            clickFn(_match);
    };
}

void VTournamentMatchItem::onDispose()
{
    Container::onDispose();
    _touch->dispose();
}

void VTournamentMatchItem::setMatch(Ref<Match> match)
{
    const auto idOf = [](const Ref<Match>& each) { return each ? each->matchId : 0; };
    // A tap that began on one match must not open another. Comparing ids lets the tap go on if the
    // same match arrives as a new object.
    if (idOf(match) != idOf(_match))
        endTaps();
    _match = std::move(match);
    _onMatch = _match ? _match->signalUpdated.listen(life(), [this] { update(); }) : Handle();
    update();
}

void VTournamentMatchItem::update()
{
    setHandCursor(_match && _match->matchId);
    for (const auto& [name, side] :
        { std::pair(_dom, _match ? _match->dom : nullptr), std::pair(_ext, _match ? _match->ext : nullptr) }) {
        // A missing side clears the team first, and the question mark is written afterwards so
        // that it stays.
        name->setTeam(side ? side->team : nullptr);
        if (!side)
            name->label().setText("?");
    }
    _score->setMatch(_match);
}

void VTournamentMatchItem::setW(double w)
{
    Container::setW(w);
    _background->setWidth(w);
    // The score is placed first because the names end at it: a card of 230 puts it at 192 and
    // leaves 168 for the names.
    _score->setX(w - PADDING - VTournamentMatchScore::WIDTH);
    for (auto* name : { _dom, _ext }) {
        name->setX(PADDING);
        name->setW(_score->x() - 2 * PADDING);
    }
}

void VTournamentMatchItem::setH(double h)
{
    Container::setH(h);
    _background->setHeight(h);
    _score->setY(PADDING);
    _score->setH(h - 2 * PADDING);
    _dom->setY(PADDING);
    // Puts the second club at the lower edge, level with the lower end of the score.
    _ext->setY(h - PADDING - _ext->h());
}

}
