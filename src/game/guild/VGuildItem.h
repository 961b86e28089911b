#pragma once

#include "game/view/VItem.h"
#include "game/view/VRanking.h"

namespace game {

class VFlag;

// A row for a guild: its place in the list, flag, name, number of clubs, and fans or the figure by which the page
// ranks. A null item shows the titles of the columns.
class VGuildItem : public RowOf<Guild, VItem> {
public:
    VGuildItem()
    {
        columnWidth = 150;
        columnNumber = 2;
    }

    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<Guild>& guild) override;

    Ref<Guild> _guild;

private:
    void showTitles(const std::string& rankingType);
    void showFigures(const std::string& rankingType);

    VRanking* _rank = nullptr;
    VFlag* _flag = nullptr;
    Text* _name = nullptr;
    Text* _teams = nullptr;
    IconLabel* _points = nullptr;
};

}
