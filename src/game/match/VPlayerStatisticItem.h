#pragma once

#include "game/player/VPlayerItem.h"

namespace game {

// What a player did in a match, in columns.
class VPlayerStatisticItem : public VPlayerItem {
public:
    VPlayerStatisticItem();

    // Null for the titles of the columns.
    void setData(Ref<Object> item) override;
    void setW(double w) override;

    Ref<StatisticPlayer> statisticPlayer;

protected:
    struct Column {
        const char* title; // behind "match.statistics."
        double width;
        std::string (*text)(const StatisticPlayer& player);
    };
    virtual std::span<const Column> columns() const;
    void construct() override;

private:
    std::vector<Text*> _figures;
};

}
