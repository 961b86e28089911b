#pragma once

#include "edition/USStatisticMatch.h"
#include "game/match/CStatistics.h"

namespace edition {

class USCStatistics : public CStatistics {
public:
    using CStatistics::CStatistics;

protected:
    Ref<StatisticMatch> createMatch() const override { return make<USStatisticMatch>(); }
    // Does nothing: all players change with the ball, so there are no single substitutions.
    void checkChange(const MatchPhase&, bool, std::size_t) override { }
    void analyzeComment(const MatchPhase& phase, const MatchComment& comment) override;
    void analyzeBall(const MatchPhase& phase) override;
    void analyzeEnd(const MatchPhase& phase) override;

private:
    USStatisticTeam& side(bool dom) const { return static_cast<USStatisticTeam&>(_match->side(dom)); }
    void countPlay(const MatchPhase& phase);
    // Credits a player, but not his team, with his run after a kick, a pass or a fumble of the other side.
    void countReturn(const MatchPhase& phase);
    // Returns the player of the scoring side whom the comments mention last, or null.
    Ref<StatisticPlayer> lastMentionedScorer(const MatchPhase& phase) const;
};

}
