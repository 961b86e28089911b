#pragma once

#include "game/view/VItem.h"
#include "game/view/VRanking.h"

namespace game {

class VFlag;

// The row of a guild: its place in the list, its name, its clubs, and its fans or what else the page ranks by.
class VGuildItem : public VItem {
public:
    VGuildItem()
    {
        columnWidth = 150;
        columnNumber = 2;
    }

    void setData(Ref<Object> item) override;
    void setW(double w) override;

protected:
    void construct() override;

    Ref<Guild> _guild;

private:
    void showTitles(const std::string& rankingType);
    void showGuild(const std::string& rankingType);

    VRanking* _rank = nullptr;
    VFlag* _flag = nullptr;
    Text* _name = nullptr;
    Text* _teams = nullptr;
    IconLabel* _points = nullptr;
};

}
