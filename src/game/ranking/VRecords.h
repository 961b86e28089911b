#pragma once

#include "game/ranking/VRecordList.h"
#include "game/view/VDialog.h"

namespace game {

// A dialog with the records of another club.
class VRecords : public VDialog {
public:
    // What is left out is shown as empty, and doesn't keep its former value.
    struct Data {
        IfGiven<Ref<Team>> team {};
        IfGiven<VRecordList::Records> records {};
    };

    void init() override;
    void setup(const Data& data);
    // Gets no higher than the records need.
    void resize(double width, double height) override;
    void cleanup() override;

protected:
    void layOut(Room inner) override;

private:
    Ref<VRecordList> _list;
};

}
