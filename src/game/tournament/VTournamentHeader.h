#pragma once

#include "game/tournament/TournamentRound.h"
#include "game/view/VItem.h"

namespace game {

// The name of a round, when it is played and what a win brings.
class VTournamentHeaderItem : public VItem {
public:
    static constexpr double HEIGHT = 60;

    void setData(Ref<Object> item) override;
    void setW(double w) override;
    void setH(double h) override;

protected:
    void construct() override;

private:
    Text* _name = nullptr;
    Text* _date = nullptr;
    Ref<IconLabel> _reward;
};

// A title over each column of a tree.
class VTournamentHeader : public InfiniteCarousel {
public:
    explicit VTournamentHeader(double itemWidth, double itemSpacing = 0)
        : InfiniteCarousel(rowsOf<VTournamentHeaderItem>(), itemWidth, itemSpacing)
    {
        scrollingX = false;
    }

    void setRounds(const std::vector<TournamentRound>& rounds);
};

}
