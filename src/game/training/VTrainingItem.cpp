/*
 * Draws a kind of training as a card: title and recommendation at the top, a ball with up to three
 * weights below, and a second button as its foot, carrying cost and duration. construct() makes
 * the parts and sets what is the same for every entry, show() fills in an entry, and setW() places
 * what depends on the width.
 */
#include "game/training/VTrainingItem.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/player/Player.h"

namespace game {

constexpr double PADDING = 12;
// The foot reaches from 77 to 129, which leaves 11 below it in a card of HEIGHT 140.
constexpr double FOOT_Y = 77, FOOT_HEIGHT = 52, FOOT_MARGIN = 5;
constexpr double BALL_RISE = 4; // how far the ball overlaps the foot of the card
constexpr double WEIGHT_WIDTH = 24; // distance between the weights, which overlap
// Costs in energy from which on one, two and three weights are shown.
constexpr double HARDER[] { 0, 10, 20 };

void VTrainingItem::construct()
{
    Button::construct();
    auto& theme = G::theme();
    applySettings(theme.buttonSettingsBlackLarge);
    _foot = put(theme.createButtonMain());
    _foot->setH(FOOT_HEIGHT);
    _foot->setPosition(FOOT_MARGIN, FOOT_Y);
    // Taps go to the whole card.
    _foot->setTouchable(false);
    for (auto& weight : _weights)
        weight = &add<Image>(theme.texture("icon_training"));
    _ball = &add<Image>(theme.texture("training_ball", "misc2"));
    // The settings are taken by value, so the new alignment doesn't change those of the theme.
    const auto addText = [&](TextSettings settings) {
        settings.horizontalAlign = HorizontalAlign::Left;
        return put(theme.createText(settings)).get();
    };
    _title = addText(theme.textSettingsWhite);
    _title->setY(PADDING);
    _recommended = addText(theme.textSettingsWhiteSmall);
    _recommended->setY(_title->y() + _title->height());
    _recommended->setColor(Theme::chosenColor);
    _recommended->setText(G::lang().t("training.recommended"));
    const auto addFigure = [&](const std::string& icon) {
        const auto label = put(theme.createIconLabelBlack(theme.texture(icon)));
        label->setY(FOOT_Y + half(FOOT_HEIGHT - label->h()) - 2);
        return label.get();
    };
    _energy = addFigure("icon_energy");
    _energy->setHorizontalAlign(HorizontalAlign::Left);
    _time = addFigure("icon_time");
}

void VTrainingItem::show(const Ref<Box>& entry)
{
    const Value& training = entry->value;
    const double type = training["type"].number();
    _title->setText(G::lang().t("training.type." + toText(type)));
    _recommended->setVisible(type == 0);
    // HARDER needs an entry for each weight. A cost of 9 shows one weight, 10 shows two and 20 all
    // three.
    for (std::size_t n = 0; n < _weights.size(); ++n)
        _weights[n]->setVisible(training["energy"].number() >= HARDER[n]);
    _energy->setText("-" + LangUtils::percent(G::lang(), toInt(training["energy"].number())));
    _time->setText(Player::timeString(training["time"].number()));
}

void VTrainingItem::onStateChanged()
{
    InfiniteContainerItemButton::onStateChanged();
    // The state can change before construct() has made the foot. As the foot gets no touches of
    // its own, it follows the card's state only through this call.
    if (_foot)
        _foot->setState(state());
}

void VTrainingItem::setW(double w)
{
    Button::setW(w);
    // construct() makes _time last, so once it is set all the other parts exist too.
    if (!_time)
        return;
    const double inner = w - 2 * PADDING;
    for (auto* part : each(_title, _recommended, _energy, _time)) {
        part->setX(PADDING);
        part->setLayoutWidth(inner);
    }
    // Ends both texts where the ball begins: with a width of 200 and a ball of 60 they start at 12
    // and are 116 wide, up to the ball at 128.
    _title->setWidth(inner - _ball->width());
    _recommended->setWidth(inner - _ball->width());
    _ball->setPosition(w - PADDING - _ball->width(), FOOT_Y + BALL_RISE - _ball->height());
    for (std::size_t n = 0; n < _weights.size(); ++n) {
        // Goes leftwards from the ball and stands on the foot: with the ball at 128 the weights
        // are at 104, 80 and 56.
        _weights[n]->setPosition(_ball->x() - WEIGHT_WIDTH * double(n + 1), FOOT_Y - _weights[n]->height());
    }
    _foot->setW(w - 2 * FOOT_MARGIN);
}

}
