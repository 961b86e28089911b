#include "game/match/VMatchScore.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/match/Match.h"

namespace game {

constexpr double PENDING_ALPHA = 0.6;

void VMatchScore::construct()
{
    Container::construct();
    _background = &add<Image>();
    setBackground();
    _background->readjustSize();
    _background->setWidth(WIDTH);
    const auto score = G::theme().createTextBlack();
    score->setWidth(WIDTH);
    score->setY(half(_background->height() - score->height()));
    _score = score.get();
    addChild(score);
    resize(WIDTH, _background->height());
}

void VMatchScore::setBackground(const std::string& color)
{
    const auto texture = G::theme().texture("position_background" + (color.empty() ? "" : "_" + color));
    _background->setGridTexture({ texture, { 8, 0, 30, texture->height() } });
}

void VMatchScore::setMatch(const Ref<Match>& match)
{
    const bool started = match && match->relativeTime() < 0;
    setAlpha(started ? 1 : PENDING_ALPHA);
    setBackground(match && match->running ? "green" : "");
    _score->setText(match && match->finished()
            ? std::to_string(match->dom->score) + "-" + std::to_string(match->ext->score)
            : G::lang().t("match.vs"));
}

}
