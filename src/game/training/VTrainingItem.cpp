#include "game/training/VTrainingItem.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/player/Player.h"

namespace game {

constexpr double PADDING = 12;

void VTrainingItem::construct()
{
    Button::construct();
    auto& theme = G::theme();
    applySettings(theme.buttonSettingsBlackLarge);
    _ball = &add<Image>(theme.texture("training_ball", "misc2"));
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
        const auto label = put(theme.createIconLabelWhite(theme.texture(icon)));
        label->setY(HEIGHT - PADDING - label->h());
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
    _energy->setText("-" + LangUtils::percent(G::lang(), toInt(training["energy"].number())));
    _time->setText(Player::timeString(training["time"].number()));
}

void VTrainingItem::setW(double w)
{
    Button::setW(w);
    if (!_time)
        return;
    const double inner = w - 2 * PADDING;
    for (auto* part : each(_title, _recommended, _energy, _time)) {
        part->setX(PADDING);
        part->setLayoutWidth(inner);
    }
    _title->setWidth(inner - _ball->width());
    _recommended->setWidth(inner - _ball->width());
    _ball->setX(w - PADDING - _ball->width());
    _ball->setY(PADDING);
}

}
