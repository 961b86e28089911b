#include "game/league/VLeaguePrizes.h"

#include "core/Lang.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/league/League.h"

namespace game {

std::string promotionText(unsigned level, unsigned maxLevel)
{
    const unsigned triple = C::LEAGUE_DOUBLE_SKIP(), twice = C::LEAGUE_SKIP(), once = C::LEAGUE_PROMOTED();
    const bool canTriple = triple > 0 && int(level) < int(maxLevel) - int(C::LEAGUE_DOUBLE_SKIP_DIFF());
    const auto text = [&](const char* key, unsigned promoted2, unsigned promoted) {
        return G::lang().t(std::string("league.rewards.description") + key,
            Value::record({ { "promoted3", triple }, { "nextLevel3", level + 3 }, { "promoted2", promoted2 },
                { "nextLevel2", level + 2 }, { "promoted", promoted }, { "nextLevel", level + 1 } }));
    };
    if (canTriple)
        return text("3", twice - triple, once - twice);
    return level < maxLevel ? text("2", twice, once - twice) : text("", 0, once);
}

void VLeaguePrizes::construct()
{
    Container::construct();
    auto& theme = G::theme();
    _description = theme.createTextWhite();
    _description->setAutoSizeV(true);
    addChild(_description);
    for (auto& column : _columns)
        addChild(column = theme.createListOf<VLeagueRewardItem>());
}

void VLeaguePrizes::setup(const League& league, const std::vector<int>& rewards)
{
    _description->setText(promotionText(league.level, league.maxLevel) + "\n"
        + G::lang().t("league.rewards.date", Value::record({ { "days", league.remainingDays() } })));
    std::array<std::vector<Ref<VLeagueRewardItem::Item>>, 2> rows;
    for (int place = 0; place < int(rewards.size()); ++place)
        rows[place < int(C::LEAGUE_TEAMS) / 2 ? 0 : 1].push_back(make<VLeagueRewardItem::Item>(
            LeagueReward { place + 1, rewards[std::size_t(place)], league.isTop(), league.isNearTop() }));
    for (std::size_t column = 0; column < rows.size(); ++column)
        _columns[column]->show(rows[column]);
    resize(w(), h());
}

void VLeaguePrizes::resize(double width, double height)
{
    Container::resize(width, height);
    const double gap = G::theme().gap;
    _description->setWidth(std::max(width, 1.0));
    const double top = _description->height() + gap, columnWidth = half(width - gap);
    for (std::size_t column = 0; column < _columns.size(); ++column) {
        _columns[column]->setX(double(column) * (columnWidth + gap));
        _columns[column]->setY(top);
        _columns[column]->resize(columnWidth, height - top);
    }
}

}
