#pragma once

#include "game/ranking/VRecordList.h"
#include "game/view/VDialog.h"

namespace game {

// The records of another club.
class VRecords : public VDialog {
public:
    struct Data {
        Given<Ref<Team>> team {};
        Given<VRecordList::Records> records {};
    };

    void init() override;
    void setup(const Data& data);
    // Takes away the height that its records have no use for.
    void shrink();
    void cleanup() override;

protected:
    void layOut(Room inner) override;

private:
    Ref<VRecordList> _list;
};

}
