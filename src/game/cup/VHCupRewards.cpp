/*
 * Turns a record of rewards, keyed by rank, into a list with one row per rank. The list's show()
 * sorts the ranks and makes the rows; a row then shows its rank, its name, the player if one is
 * won, and the amounts that aren't zero, packed to the right. Both the content and the size of a
 * row affect that packing, so a change of either ends in layOut(). A tap on the player goes from
 * the row to the list's selectPlayerFn.
 */
#include "game/cup/VHCupRewards.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/strategy/VPlayerStrategyItem.h"
#include "game/view/VItem.h"
#include "game/view/VRanking.h"
#include "ui/IconLabel.h"
#include "ui/Layout.h"
#include "ui/TouchListener.h"

namespace game {

constexpr std::array AMOUNTS { "money", "heals", "trainingPoints", "recruiterPoints", "premium" };
constexpr double HEIGHT = 60, NAME_WIDTH = 300, PLAYER_WIDTH = 200;

struct HCupReward {
    int rank = 0; // from 0
    Value reward;
};

class VHCupRewardItem : public RowOf<Boxed<HCupReward>, VItem> {
public:
    void setW(double w) override;
    void setH(double h) override;

protected:
    void construct() override;
    void show(const Ref<Item>& item) override;

private:
    void layOut();

    VRanking* _rank = nullptr;
    Text* _name = nullptr;
    Container* _parts = nullptr;
    VPlayerStrategyItem* _player = nullptr;
    Ref<TouchListener> _touch;
    std::array<IconLabel*, AMOUNTS.size()> _amounts {};
};

VHCupRewards::VHCupRewards()
    : InfiniteList(rowsOf<VHCupRewardItem>(), HEIGHT)
{
}

void VHCupRewards::show(const Value& rewards)
{
    // The keys are text, so they are sorted as numbers here: "10" comes after "9", whereas as text
    // it would come before "2". Keys that parse to the same number share one row, which has the
    // last of their rewards.
    std::map<int, Value> byRank;
    for (const auto& [rank, reward] : rewards.entries())
        byRank[parseInt(rank)] = reward;
    Items rows;
    for (const auto& [rank, reward] : byRank)
        rows.push_back(make<VHCupRewardItem::Item>(HCupReward { rank, reward }));
    exchangeItems(std::move(rows));
}

void VHCupRewardItem::construct()
{
    VItem::construct();
    _rank = &add<VRanking>();
    _rank->setX(padding);
    _name = addText(HorizontalAlign::Left);
    _name->setX(padding + _rank->w() + spacing);
    _name->setWidth(NAME_WIDTH);
    _parts = &add<Container>();
    _player = &_parts->add<VPlayerStrategyItem>();
    _player->setW(PLAYER_WIDTH);
    _touch = make<TouchListener>(_player);
    // The player is read at the time of the tap, so this one listener stays right when show()
    // gives the row another player.
    _touch->click = [this] { holder<VHCupRewards>()->selectPlayerFn(_player->player()); };
    auto& theme = G::theme();
    for (std::size_t n = 0; n < AMOUNTS.size(); ++n) {
        const auto part = _parts->put(theme.createIconLabelWhite(theme.texture(std::string("icon_") + AMOUNTS[n])));
        part->label()->setAutoSizeH(true);
        _amounts[n] = part.get();
    }
}

void VHCupRewardItem::show(const Ref<Item>& item)
{
    VItem::setData(item);
    const auto& [rank, reward] = item->value;
    const auto& lang = G::lang();
    // Ranks count from 0 in the data and from 1 on the screen: the winner's rank 0 appears as 1,
    // but the key of its name is "hcup.rank.0".
    _rank->setRank(rank + 1);
    _name->setText(lang.t("hcup.rank." + std::to_string(rank)));
    const Value& player = reward["player"];
    _player->setVisible(player.isRecord());
    if (_player->visible())
        _player->setData(JSONUtils::fromJSON(G::createPlayer(), player));
    for (std::size_t n = 0; n < AMOUNTS.size(); ++n) {
        // A reward without this amount counts as 0, and its label is hidden.
        const double amount = reward[AMOUNTS[n]].number(0);
        _amounts[n]->setVisible(amount != 0);
        _amounts[n]->setText(lang.number(amount));
    }
    layOut();
}

void VHCupRewardItem::setW(double w)
{
    VItem::setW(w);
    // The parts span from the left edge of the name to the padding at the right end of the row.
    _parts->setW(w - padding - _name->x());
    _parts->setX(_name->x());
    layOut();
}

void VHCupRewardItem::setH(double h)
{
    VItem::setH(h);
    // The height may be set before construct() has made the parts, and then there is nothing to
    // place yet.
    if (!_parts)
        return;
    _rank->setY(half(h - _rank->h()));
    _name->setY(half(h - _name->height()));
    _parts->setH(h);
    layOut();
}

void VHCupRewardItem::layOut() { LayoutHorizontal(*_parts, G::theme().gap, "right", "center").update(); }

}
