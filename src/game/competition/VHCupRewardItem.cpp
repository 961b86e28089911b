/*
 * Builds and fills one row of a cup's reward list, with the rank and its name on the left and a
 * player and amounts on the right. construct() creates every part once, and setData() then only
 * changes texts and visibility. setData(), setW() and setH() all end in layOut(), since a change
 * of content or size moves the right-aligned parts.
 */
#include "game/competition/VHCupRewardItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/view/Boxed.h"

namespace game {

// Each entry is a key of the reward and, after "icon_", the name of a texture. Its index is also
// that of its label in _amounts.
constexpr std::array AMOUNTS { "money", "heals", "trainingPoints", "recruiterPoints", "premium" };
constexpr double NAME_WIDTH = 300;

void VHCupRewardItem::construct()
{
    VItem::construct();
    _rank = &add<VRanking>();
    _rank->setX(padding);
    _name = addText(HorizontalAlign::Left);
    _name->setX(padding + _rank->w() + spacing);
    _name->setWidth(NAME_WIDTH);
    _parts = &add<Container>();
    const auto addPart = [this](const std::string& icon) {
        const auto part = G::theme().createIconLabelWhite(G::theme().texture(icon));
        part->label()->setAutoSizeH(true);
        _parts->addChild(part);
        return part.get();
    };
    _player = addPart("icon_friends");
    for (std::size_t n = 0; n < AMOUNTS.size(); ++n)
        _amounts[n] = addPart(std::string("icon_") + AMOUNTS[n]);
}

void VHCupRewardItem::setData(Ref<Object> item)
{
    VItem::setData(item);
    const auto* const data = Boxed<Data>::in(item);
    if (!data)
        return;
    const auto& lang = G::lang();
    // Ranks count from 0: rank 0 is shown as 1, but its name has the key "hcup.rank.0".
    _rank->setRank(data->rank + 1);
    _name->setText(lang.t("hcup.rank." + std::to_string(data->rank)));
    const Value& player = data->reward["player"];
    _player->setVisible(player.isRecord());
    _player->setText(std::string(player["name"].text()));
    for (std::size_t n = 0; n < AMOUNTS.size(); ++n) {
        const double amount = data->reward[AMOUNTS[n]].number(0);
        _amounts[n]->setVisible(amount != 0);
        _amounts[n]->setText(lang.number(amount));
    }
    layOut();
}

void VHCupRewardItem::setW(double w)
{
    VItem::setW(w);
    // The container starts where the name starts, so only the alignment to the right keeps the
    // parts off the name.
    _parts->setW(w - padding - _name->x());
    _parts->setX(_name->x());
    layOut();
}

void VHCupRewardItem::setH(double h)
{
    VItem::setH(h);
    if (!_parts)
        return;
    _rank->setY(half(h - _rank->h()));
    _name->setY(half(h - _name->height()));
    _parts->setH(h);
    layOut();
}

void VHCupRewardItem::layOut() { LayoutHorizontal(*_parts, G::theme().gap, "right", "center").update(); }

}
