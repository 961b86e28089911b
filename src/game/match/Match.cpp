/*
 * Works out the state of a match from its start time, its running flag and its scores, and formats
 * it as text. The state is computed on each call and not stored, so the same match can give
 * another answer a moment later. The date texts build on the day difference from today, while the
 * match clock is formatted by a static function that needs no match object.
 */
#include "game/match/Match.h"

#include "core/Fields.h"
#include "core/Lang.h"
#include "core/LangUtils.h"
#include "core/TimeUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/team/Team.h"

#include <algorithm>

namespace game {

constexpr int QUARTERS = 4;

// The table is built on the first call and shared by all matches. A stale running flag would keep
// finished() false, hence its reset when missing.
const Fields& Match::fields() const
{
    static const Fields fields {
        { "matchId", &Match::matchId, WRITTEN },
        { "type", &Match::type, WRITTEN },
        { "startTime", &Match::startTime, WRITTEN },
        { "dom", &Match::dom, WRITTEN },
        { "ext", &Match::ext, WRITTEN },
        { "running", &Match::running, WRITTEN | RESET_IF_MISSING },
        { "step", &Match::step },
        { "stepMax", &Match::stepMax },
    };
    return fields;
}

// NaN if the start time isn't set. Comparisons with it are false, so such a match is neither
// finished nor awaiting a result.
double Match::relativeTime() const { return startTime - TimeUtils::now(); }

bool Match::own() const
{
    const auto isOwn = [](const Ref<MatchTeam>& side) { return side && side->team && side->team->me; };
    return isOwn(dom) || isOwn(ext);
}

bool Match::lost() const
{
    const bool home = dom && dom->team && dom->team->me;
    // At home, 1-2 is lost and 1-1 is not. Away, 1-2 is not lost, but 1-1 is, because both sides
    // of the comparison are false.
    return dom && ext && home == (dom->score < ext->score);
}

// Scores are compared first because lost() is false for a draw at home, which would otherwise
// count as won.
bool Match::won() const { return own() && dom->score != ext->score && !lost(); }

int Match::diffDays() const { return TimeUtils::getDeltaDays(startTime); }

std::string Match::title() const
{
    if (type == TYPE_LEAGUE && C::HCUP_MODE)
        return G::lang().t("league.title");
    return G::lang().t("match.type." + std::to_string(type),
        { { "day", step }, { "leagueDuration", stepMax },
            { "step", G::lang().st("", "cup.step." + std::to_string(step)) } });
}

std::string Match::getTime() const { return TimeUtils::date(startTime, "H:i"); }
std::string Match::getRowDate() const { return LangUtils::day(G::lang(), startTime); }
std::string Match::getRowDateTime() const { return getRowDate() + " " + getTime(); }

std::string Match::getDate() const
{
    constexpr double HALF_YEAR = 26 * C::WEEK;
    switch (diffDays()) {
    case -1:
        return G::lang().t("lib.time.yesterday");
    case 0:
        return G::lang().t("lib.time.today");
    case 1:
        return G::lang().t("lib.time.tomorrow");
    default:
        // The no-break space keeps the year on the same line as the day.
        return getRowDate() + (std::abs(relativeTime()) > HALF_YEAR ? "\u00a0" + TimeUtils::date(startTime, "Y") : "");
    }
}

std::string Match::getDateTime(bool forceDate) const
{
    if (!isSet(startTime))
        return {};
    return diffDays() || forceDate ? getDate() + " " + getTime() : getTime();
}

std::string Match::getRelativeTime() const
{
    const double left = relativeTime();
    // Exactly one minute is still shown in seconds, as 60. Rounding up makes 61 seconds 2 minutes.
    const bool minutes = left > C::MINUTE;
    return toText(std::ceil(left / (minutes ? C::MINUTE : C::SECOND)))
        + G::lang().t(minutes ? "lib.time.m" : "lib.time.s");
}

double Match::quarterDuration() { return C::MATCH_TIME() * C::MINUTE / QUARTERS / C::MATCH_TIME_RATE(); }

static void fill(std::string& format, char letter, int number)
{
    // Replaces only the first such letter, and 7 becomes "07". A format without the letter stays
    // as it is.
    const auto place = format.find(letter);
    if (place != std::string::npos)
        format.replace(place, 1, (number < 10 ? "0" : "") + std::to_string(number));
}

std::string Match::timeString(double time, std::string format, int period)
{
    if (C::SPORT.hasQuarters) {
        const double quarter = quarterDuration();
        if (!period)
            period = toInt(time / quarter) + 1;
        // Turns time played into time left. With quarters of 180000 ms, 200000 falls in period 2
        // and leaves 160000. The clamp covers a given period that doesn't contain the time.
        time = std::clamp(quarter - (time - (period - 1) * quarter), 0.0, quarter);
    }
    const double played = time * C::MATCH_TIME_RATE();
    fill(format, 'm', toInt(played / C::MINUTE));
    fill(format, 's', toInt(played / C::SECOND) % 60);
    return C::SPORT.hasQuarters ? G::lang().t("match.quarter", { { "n", period } }) + " " + format : format;
}

std::string Match::toString() const
{
    const auto nameOf = [](const Ref<MatchTeam>& side) { return side ? side->name() : ""; };
    return "[Match #" + std::to_string(matchId) + " " + TimeUtils::date(startTime, "d/m/Y H:i") + " - " + nameOf(dom)
        + " vs " + nameOf(ext) + "]";
}

}
