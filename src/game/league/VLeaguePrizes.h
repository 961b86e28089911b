#pragma once

#include "game/league/VLeagueRewardItem.h"

namespace game {

// Returns the text that tells which places rise, and by how many levels. Level `maxLevel` is the best league,
// from which none rises; its text is empty.
std::string promotionText(unsigned level, unsigned maxLevel);

// Shows the prizes of a league's places in two columns.
class VLeaguePrizes : public Container {
public:
    // `rewards` is the money by place, best place first.
    void setup(const League& league, const std::vector<int>& rewards);
    void resize(double width, double height) override;

protected:
    void construct() override;

private:
    Ref<Text> _description;
    std::array<Ref<ListOf<VLeagueRewardItem::Item>>, 2> _columns;
};

}
