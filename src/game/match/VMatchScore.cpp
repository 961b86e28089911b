/*
 * Shows a match's score, or "vs", on a badge whose colour and opacity tell its state. setMatch()
 * chooses between the faded pending look and the full one, and both go through show(), which sets
 * the opacity, the badge and the text anew, so nothing remains of the former match.
 */
#include "game/match/VMatchScore.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/match/Match.h"
#include "ui/Image.h"

namespace game {

constexpr double PENDING_ALPHA = 0.6;

void VMatchScore::construct()
{
    Container::construct();
    _background = &add<Image>();
    setBackground();
    // Takes the size from the texture, which must be set by now. Then only the width is replaced
    // by the fixed one.
    _background->readjustSize();
    _background->setWidth(WIDTH);
    _score = put(G::theme().createTextBlack()).get();
    _score->setWidth(WIDTH);
    _score->setY(half(_background->height() - _score->height()));
    resize(WIDTH, _background->height());
}

void VMatchScore::setBackground(const std::string& color)
{
    const auto texture = G::theme().texture("position_background" + (color.empty() ? "" : "_" + color));
    _background->setGridTexture({ texture, { 8, 0, 30, texture->height() } });
}

void VMatchScore::show(const std::string& score, const std::string& color)
{
    setAlpha(1);
    setBackground(color);
    _score->setText(score);
}

void VMatchScore::showPending()
{
    show(G::lang().t("match.vs"));
    // Comes after show(), which resets the opacity to 1.
    setAlpha(PENDING_ALPHA);
}

void VMatchScore::setMatch(const Ref<Match>& match)
{
    if (!match || (match->relativeTime() >= 0 && !match->running))
        return showPending();
    // A match that gets here without a result also reads "vs", but at full opacity, and on green
    // while it is running.
    show(match->hasResult() ? std::to_string(match->dom->score) + "-" + std::to_string(match->ext->score)
                            : G::lang().t("match.vs"),
        match->running ? "green" : "");
}

}
