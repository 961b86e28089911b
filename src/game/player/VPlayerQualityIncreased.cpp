/*
 * Announces a gain in quality with a firework, a large "+1" and a line of text. init() builds the
 * three parts, and each setup() changes the text and plays the firework again.
 */
#include "game/player/VPlayerQualityIncreased.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/player/Player.h"
#include "game/view/VFirework.h"
#include "ui/IconLabel.h"

namespace game {

constexpr double GAIN_SCALE = 2;

void VPlayerQualityIncreased::init()
{
    VDialog::init();
    title->setVisible(false);
    _firework = add<VFirework>();
    _gain = put(G::theme().createIconLabelWhite(G::theme().texture("icon_quality")));
    _gain->setHorizontalAlign(HorizontalAlign::Center);
    _gain->setText("+1");
    _gain->setScale(GAIN_SCALE);
    _text = put(G::theme().createTextWhite());
}

void VPlayerQualityIncreased::setup(const Data& data)
{
    const auto player = data.player.value();
    const Lang& lang = G::lang();
    // One player is named with his quality rounded down, so 7.9 reads as 7. Null selects the text
    // for several.
    _text->setText(player
            ? lang.t("player.qualityIncreased",
                  Value::record({ { "name", player->title() }, { "quality", std::floor(player->quality()) } }))
            : lang.t("player.severalQualityIncreased"));
    _firework->play();
}

void VPlayerQualityIncreased::layOut(Room inner)
{
    _firework->setX(half(w()));
    const Room top = inner.takeTop(GAIN_SCALE * _gain->h());
    // The width is set before scaling: a strip 300 wide gives 150, which the scale of 2 draws as
    // 300.
    _gain->setW(top.width / GAIN_SCALE);
    ui::place(*_gain, top);
    fill(*_text, inner);
}

}
