#pragma once

#include "edition/Forward.h"
#include "game/field/CField.h"

namespace edition {

class USCField : public CField {
public:
    using CField::CField;

    // With both clubs.
    Promise<> showLiveMatch(Ref<Match> match) override;
    // The game plans of the manager's team in that match.
    static CStrategy& strategiesFor(const CMain& root, const Match& match);

protected:
    Ref<CMatchRunner> createMatchRunner() override;
    void onUpdateReplay(Field& field, const MatchPhase& phase, Animation& playing) override;
};

}
