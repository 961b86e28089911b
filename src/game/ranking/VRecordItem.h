#pragma once

#include "game/ranking/Record.h"
#include "ui/Image.h"
#include "ui/ListOf.h"
#include "ui/Text.h"

namespace game {

// A former season: its cup and a medal for the first places, without colours unless it was won.
class VRecordItem : public RowOf<Record> {
public:
    static constexpr double HEIGHT = 200;

    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<Record>& record) override;

private:
    Image* _background = nullptr;
    Ref<Filter> _grey; // of what was not won
    Image* _cup = nullptr;
    Image* _medal = nullptr;
    Ref<Text> _label;
};

}
