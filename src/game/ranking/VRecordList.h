#pragma once

#include "game/ranking/Record.h"
#include "ui/ListOf.h"

namespace game {

// The records of a club: its tournaments, then its leagues.
class VRecordList : public Scroller {
public:
    using Records = std::vector<Ref<Record>>;

    // The first three are those of the tournaments.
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
    // In place of the leagues of a new club.
    Ref<Text> _none;
    Image* _trophy = nullptr;
};

}
