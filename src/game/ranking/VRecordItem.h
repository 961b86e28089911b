#pragma once

#include "game/ranking/Record.h"
#include "ui/Image.h"
#include "ui/ListOf.h"
#include "ui/Text.h"

namespace game {

// Shows a result of a former season, with a medal for the first three places. Pictures are grey if nothing was won.
class VRecordItem : public RowOf<Record> {
public:
    static constexpr double HEIGHT = 200;

    void setW(double w) override;

protected:
    void construct() override;
    void show(const Ref<Record>& record) override;

private:
    Image* _background = nullptr;
    Ref<Filter> _grey; // filter for results without a win
    Image* _cup = nullptr;
    Image* _medal = nullptr;
    Ref<Text> _label;
};

}
