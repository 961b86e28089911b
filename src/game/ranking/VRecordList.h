#pragma once

#include "game/ranking/Record.h"
#include "ui/ListOf.h"

namespace game {

// Lists the records of a club: tournaments first, then leagues.
class VRecordList : public Scroller {
public:
    using Records = std::vector<Ref<Record>>;

    // Shows the records. The first three must be those of tournaments.
    void setRecords(const Records& records);
    void setW(double w) override;

protected:
    void construct() override;

private:
    struct Section {
        Ref<Text> title;
        Ref<ListOf<Record, InfiniteTiledList>> tiles;
    };

    void layOut();

    Section _tournaments;
    Section _leagues;
    // Shown if there are records, but none of leagues.
    Ref<Text> _none;
    Image* _trophy = nullptr;
};

}
