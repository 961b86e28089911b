#pragma once

#include "game/tournament/VTournamentMatchItem.h"
#include "ui/Given.h"
#include "ui/Scroller.h"

#include <map>

namespace game {

// The matches of a tournament, a column for each round, each match half way between the two that lead to it. It scrolls
// up and down, and by whole columns after a clear drag to the side; the first column in sight is always a close one.
class VTournamentTree : public Scroller {
public:
    using Steps = std::vector<std::vector<Ref<Match>>>;

    struct Data {
        Given<Steps> steps {}; // the first round first
        Given<Fn<void(const Ref<Match>&)>> selectFn {};
    };

    VTournamentTree(double itemWidth, double itemHeight, double spacingH = 0, double spacingV = 0);

    Fn<void()> scrollFn; // after each step of a scroll

    // Opens on the match that the manager's club has next.
    void setup(const Data& data);
    void cleanup() override;
    void setItemWidth(double width);

protected:
    void onMove() override;
    void onUp() override;
    void updateViewport() override;

private:
    using Place = std::pair<int, int>; // column and row

    double columnWidth() const { return _itemWidth + _spacingH; }
    // With a fraction while it scrolls to the side.
    double firstColumn() const { return -content().x() / columnWidth(); }
    double cardY(int column, int row) const;
    Place current() const;
    void open();
    void fitHeight();
    void placeCards();
    void recycleCards(const Fn<bool(const Place&)>& isFree = [] { return true; });

    double _itemWidth;
    double _itemHeight;
    double _spacingH;
    double _spacingV;
    Steps _steps;
    Fn<void(const Ref<Match>&)> _selectFn;
    std::map<Place, Ref<VTournamentMatchItem>> _cards;
    std::vector<Ref<VTournamentMatchItem>> _free;
    bool _layingOut = false;
};

}
