/*
 * Presents how a match ended and, if it is the manager's own, names the outcome in a word. Each
 * call of setMatch() works out all parts anew from the match, so it can be repeated whenever the
 * match changes. Only the celebration depends on earlier calls: _celebrated keeps a repeated call
 * from starting it again.
 */
#include "game/match/VMatchResult.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/match/Match.h"
#include "game/match/VMatchScore.h"
#include "game/view/VFirework.h"
#include "ui/Image.h"
#include "ui/Text.h"

namespace game {

constexpr double WIDTH = 336, HEIGHT = 104;
constexpr double SCORE_SCALE = 2, WORD_SCALE = 1.5, SHIRT_SCALE = 0.9, MEDAL_SCALE = 0.6;
constexpr Millis POP_TIME = 0.7s;

struct Rocket {
    Point place;
    double scale;
    Millis delay;
};
// The fireworks are beside the result, so that they don't cover it.
constexpr Rocket ROCKETS[] { { { -60, 120 }, 1.8, 0s }, { { WIDTH + 60, 100 }, 1.8, 0.4s },
    { { -200, 70 }, 2.2, 0.9s } };

void VMatchResult::construct()
{
    Container::construct();
    resize(WIDTH, HEIGHT);
    // The fireworks are kept in the order of ROCKETS, because celebrate() finds the delay of each
    // by its index.
    for (const auto& rocket : ROCKETS) {
        auto& firework = add<VFirework>();
        firework.setPosition(rocket.place);
        firework.setScale(rocket.scale);
        firework.setVisible(false);
        _fireworks.push_back(&firework);
    }
    _home = &addShirt("shirt_blue", 0);
    _away = &addShirt("shirt_red", WIDTH);
    _medal = &add<Image>(G::theme().texture("medal_gold"));
    _medal->centerPivot();
    _medal->setScale(MEDAL_SCALE);
    _score = &add<VMatchScore>();
    // With the pivot in the centre, positions refer to the middle of a part, and it grows from
    // there when it pops up.
    _score->centerPivot();
    _score->setScale(SCORE_SCALE);
    _score->setPosition(WIDTH / 2, _score->layoutHeight() / 2);
    _outcome = put(G::theme().createTextWhite()).get();
    // The text is enlarged by WORD_SCALE below, so a width of 336 / 1.5 = 224 fills the view
    // exactly.
    _outcome->setWidth(WIDTH / WORD_SCALE);
    _outcome->centerPivot();
    _outcome->setScale(WORD_SCALE);
    // Halfway between the lower edge of the score and that of the view.
    _outcome->setPosition(WIDTH / 2, (_score->layoutHeight() + HEIGHT) / 2);
    // Starts in the cleared state. This touches all the parts, so it has to come last.
    setMatch(nullptr);
}

// Adds a shirt at the left end of the view (x is 0) or at the right end.
Image& VMatchResult::addShirt(const char* name, double edge)
{
    auto& shirt = add<Image>(G::theme().texture(name, "misc2"));
    shirt.centerPivot();
    shirt.setScale(SHIRT_SCALE);
    // The pivot is in the centre, so the shirt moves inwards by half its width: one that is 80
    // wide stands at 40 on the left or at 336 - 40 = 296 on the right.
    shirt.setPosition(edge + (edge > 0 ? -1 : 1) * shirt.width() / 2, HEIGHT / 2);
    return shirt;
}

void VMatchResult::setMatch(const Ref<Match>& match)
{
    _score->setMatch(match);
    if (!match) {
        cleanup(); // ends rockets that wait
        _celebrated = false;
        for (auto* firework : _fireworks)
            firework->setVisible(false);
    }
    const bool isOver = match && match->hasResult();
    // The scores are unsigned, so they are cast before the subtraction; otherwise 1 - 3 would wrap
    // around to a huge number.
    const int lead = isOver ? int(match->dom->score) - int(match->ext->score) : 0;
    _medal->setVisible(lead != 0);
    // At a draw this picks the away shirt, but the medal is hidden then.
    _medal->setPosition((lead > 0 ? _home : _away)->x(), _home->y());
    const bool isOwn = isOver && match->own();
    const bool isWon = isOver && match->won();
    // won() goes before the score, so a match that counts as won is named so even if the scores
    // are equal.
    const auto* const outcome = isWon ? "won" : lead == 0 ? "draw" : "lost";
    _outcome->setText(isOwn ? G::lang().t(std::string("match.result.") + outcome) : "");
    _outcome->setColor(isWon ? Theme::chosenColor : Color(0xffffff));
    // The exchange runs only for a win. It sets the flag and returns its former value, so only the
    // first win after a reset gets through.
    if (isWon && !std::exchange(_celebrated, true))
        celebrate();
}

void VMatchResult::celebrate()
{
    // Each part grows from nothing to the scale that construct() gave it.
    for (auto* part : std::initializer_list<DisplayObject*> { _score, _outcome, _medal })
        tween(*part, POP_TIME).from(SCALE, 0).ease(elasticOut);
    for (std::size_t i = 0; i < _fireworks.size(); ++i)
        delayedCall(shown(), ROCKETS[i].delay, [rocket = _fireworks[i]] {
            rocket->setVisible(true);
            rocket->play();
        });
}

}
