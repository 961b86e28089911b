#include "game/field/VFieldPlayer.h"

#include "game/G.h"
#include "game/Theme.h"
#include "game/field/Field.h"
#include "game/field/FieldPlayer.h"
#include "game/field/VField.h"
#include "game/player/Player.h"
#include "game/strategy/VPlayerStrategyItem.h"
#include "ui/Image.h"
#include "ui/Text.h"

namespace game {

// Distance of the round plate from the middle of its picture, towards the side's own end.
constexpr double TOKEN_OFFSET = 4;
// Size of the cards in the line-up, so that none hides another one.
constexpr double CARD_HEIGHT = 45, CARD_SCALE = 0.95;

void VFieldPlayer::construct()
{
    VFieldElementArrow::construct();
    const auto token = G::theme().texture("player_blue", "field");
    _token = &add<Image>(token);
    _label = put(G::theme().createTextWhiteSmallField());
    _label->setSize(token->width(), token->height());
    _label->alignPivot();
    _label->setPixelSnapping(false);
}

const FieldPlayer& VFieldPlayer::place() const { return static_cast<const FieldPlayer&>(element()); }

void VFieldPlayer::setup(Ref<Field> field, Ref<FieldElement> element)
{
    VFieldElementArrow::setup(std::move(field), std::move(element));
    const auto& player = place().player;
    _onPlayer = player ? player->signalUpdated.listen(shown(), [this] { update(); }) : Handle();

    const bool isCard = this->field().mode == Field::MODE_COMPOSITION;
    if (isCard && !_card) {
        _card = add<VPlayerStrategyItem>();
        _card->setH(CARD_HEIGHT);
        _card->centerPivot();
        _card->setScale(CARD_SCALE);
    }
    if (_card) {
        _card->setVisible(isCard);
        _card->setData(isCard ? player : nullptr);
    }
    _token->setVisible(!isCard);
    _label->setVisible(!isCard);
    if (isCard)
        return;
    _token->setTexture(G::theme().texture(place().isHome() ? "player_blue" : "player_red", "field"));
    _token->alignPivot();
    _token->setPivotX(_token->pivotX() + (place().isHome() ? -TOKEN_OFFSET : TOKEN_OFFSET));
    _label->setText(place().label());
}

void VFieldPlayer::enterFrame(double seconds)
{
    VFieldElementArrow::enterFrame(seconds);
    if (_card && _card->visible())
        return placeCardOnWholePoints();
    if (VField::PLAYER_ROTATION)
        return turnToken();
    const bool looksBack = field().mode == Field::MODE_STRATEGY_DEFENSIVE || field().rtl();
    _token->setScaleY(size());
    _token->setScaleX(looksBack ? -size() : size());
}

// Turns the token to where the player runs, or ahead if he stands still.
void VFieldPlayer::turnToken()
{
    const bool defends = field().mode == Field::MODE_STRATEGY_DEFENSIVE;
    const double ahead = place().isHome() != defends ? 1e-7 : -1e-7;
    const double side = place().isHome() ? 1 : -1; // the pictures of the guests look to the left
    _token->setScale(size());
    _token->setRotation(std::atan2(side * place().dy, side * (place().dx + ahead)) - rotation());
}

// Places the card on whole points of the screen, where its letters are sharp.
void VFieldPlayer::placeCardOnWholePoints()
{
    const Point place = toStage({});
    const Point snapped = fromStage({ nearest(place.x), nearest(place.y) });
    _card->setPosition(snapped);
}

}
