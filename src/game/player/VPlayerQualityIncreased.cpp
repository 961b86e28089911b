#include "game/player/VPlayerQualityIncreased.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/player/Player.h"
#include "game/view/VFirework.h"
#include "ui/IconLabel.h"
#include "ui/Image.h"

namespace game {

void VPlayerQualityIncreased::init()
{
    VDialog::init();
    title->setVisible(false);
    _firework = make<VFirework>();
    addChild(_firework);
    _gain = G::theme().createIconLabelWhite(G::theme().texture("icon_quality"));
    _gain->setHorizontalAlign(HorizontalAlign::Center);
    _gain->setText("+1");
    addChild(_gain);
    _text = G::theme().createTextWhite();
    addChild(_text);
}

void VPlayerQualityIncreased::setup(const Data& data)
{
    data.player.applyTo(_player);
    const Lang& lang = G::lang();
    _text->setText(_player
            ? lang.t("player.qualityIncreased",
                  Value::record({ { "name", _player->title() }, { "quality", std::floor(_player->quality()) } }))
            : lang.t("player.severalQualityIncreased"));
    _firework->play();
}

void VPlayerQualityIncreased::layOut(Room inner)
{
    _firework->setX(half(w()));
    spread(*_gain, inner.takeTop(_gain->h()));
    fill(*_text, inner);
}

}
