#pragma once

#include "game/league/VLeagueRewardItem.h"

namespace game {

// What the clubs of a league win beside the money, by its level.
std::string promotionText(unsigned level, unsigned maxLevel);

// What the places of a league earn, in two columns.
class VLeaguePrizes : public Container {
public:
    // The money by place.
    void setup(const League& league, const std::vector<int>& rewards);
    void resize(double width, double height) override;

protected:
    void construct() override;

private:
    Ref<Text> _description;
    std::array<Ref<ListOf<VLeagueRewardItem::Item>>, 2> _columns;
};

}
