/*
 * Draws one record as a tile: a cup for a league or a tournament, a medal over it, and a label at
 * the bottom. show() picks the texts and pictures, then calls setW() to fit them, as their sizes
 * depend on the texture.
 */
#include "game/ranking/VRecordItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "runtime/gpu/Filter.h"
#include "ui/Image.h"

namespace game {

constexpr double PADDING = 8, PICTURE_HEIGHT = 140;

void VRecordItem::construct()
{
    InfiniteContainerItem::construct();
    auto& theme = G::theme();
    _background = &add<Image>(ScaleGridTexture(theme.texture("item_background_black_dark"), { 1, 2, 2, 42 }));
    _background->setHeight(HEIGHT);
    _cup = &add<Image>();
    // Both pictures share this filter, which takes out the colour and darkens them.
    _grey = make<ColorFilter>(ColorMatrix().adjustSaturation(-1).adjustBrightness(-0.3));
    _medal = &add<Image>();
    _label = put(theme.createTextWhiteSmall());
    _label->setPosition(PADDING, HEIGHT - PADDING - _label->height());
}

// Returns an empty text for a result of neither a league nor a tournament.
static std::string describe(const Record& record)
{
    const auto& lang = G::lang();
    if (record.type == Record::TYPE_LEAGUE)
        return lang.t("records.league", { { "level", record.level }, { "position", record.position } });
    // The place is part of the text's key: position 2 uses "records.tournament.2", with the
    // multiplier as "n".
    if (record.type == Record::TYPE_TOURNAMENT)
        return lang.t("records.tournament." + toText(record.position), { { "n", record.multiplier } });
    return {};
}

void VRecordItem::show(const Ref<Record>& record)
{
    static constexpr const char* MEDALS[] { "medal_gold", "medal_silver", "medal_bronze" };
    _label->setText(describe(*record));
    // A record of another type has no label, and so no cup. The tournament texture that it gets
    // below stays hidden.
    _cup->setVisible(!_label->text().empty());
    const bool isLeague = record->type == Record::TYPE_LEAGUE;
    _cup->setTexture(G::theme().texture(isLeague ? "menu_championship" : "menu_tournament", "misc"));
    for (auto* const picture : { _cup, _medal })
        picture->setFilter(record->won() ? nullptr : _grey);
    // The medal depends on the position alone. A tournament place that was reached 0 times still
    // shows its medal, but in grey.
    const bool hasMedal = record->position >= 1 && record->position <= 3;
    _medal->setVisible(hasMedal);
    if (hasMedal)
        _medal->setTexture(G::theme().texture(MEDALS[record->position - 1]));
    // The width is unchanged, but the new textures have to be scaled and centred.
    setW(w());
}

void VRecordItem::setW(double w)
{
    InfiniteContainerItem::setW(w);
    _background->setWidth(w);
    _label->setWidth(std::max(1.0, w - 2 * PADDING));
    // The size and scale left by the former picture are cleared first, so that fitting starts from
    // the new texture.
    _cup->readjustSize();
    _cup->setScale(1);
    // At a width of 200 the cup is fitted into 184 by 140. The lower bound keeps the width
    // positive while the row is still narrower than its padding.
    _cup->scaleInBounds(toUint(std::max(1.0, w - 2 * PADDING)), toUint(PICTURE_HEIGHT));
    _medal->readjustSize();
    for (auto* const picture : { _cup, _medal }) {
        // Centres each picture in the picture area: one 60 high gets y = 8 + 40 = 48.
        picture->setPosition(half(w - picture->width()), PADDING + half(PICTURE_HEIGHT - picture->height()));
    }
}

}
