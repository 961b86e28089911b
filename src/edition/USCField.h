#pragma once

#include "edition/Forward.h"
#include "game/field/CField.h"

namespace edition {

class USCField : public CField {
public:
    using CField::CField;

    // Also loads both clubs, but doesn't wait for them.
    Promise<> showLiveMatch(Ref<Match> match) override;

protected:
    Ref<CMatchRunner> createMatchRunner() override;
    void onUpdateReplay(Field& field, const MatchPhase& phase, Animation& playing) override;
};

}
