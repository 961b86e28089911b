/*
 * Shows a title above one line of text, which is either a date or the clock of a live match.
 * setup() stores the match or the days until the league starts, and update() picks the texts and
 * the look from them, again whenever the match signals a change. A frame listener refreshes the
 * date while the match lies ahead, and updateTimer() sets the clock from outside. cleanup() drops
 * the match and its listener.
 */
#include "game/shell/VNextMatch.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "core/StringUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/match/Match.h"
#include "runtime/text/Characters.h"

#include <cmath>

namespace game {

constexpr double REFRESH = 1; // second
constexpr unsigned NAME_LENGTH = 12;

void VNextMatch::construct()
{
    Button::construct();
    auto& theme = G::theme();
    const auto look = theme.texture("header_match_background_upcoming");
    const double width = look->width(), height = look->height(), gap = theme.gap;
    const auto addLine = [&](const Ref<Text>& line, double y) {
        line->setPosition(gap, y);
        line->setWidth(width - 2 * gap);
        return put(line).get();
    };
    _title = addLine(theme.createTextBlack(), gap);
    const auto date = theme.createTextBlackSmall();
    const double below = height - date->height() - gap;
    _date = addLine(date, below);
    // Shares its place with _date, as showState() leaves only one of the two visible.
    _timer = addLine(theme.createTextBlackSmall(), below);
    showState(false);
    resize(width, height);

    _frames = make<FrameListener>(this, [this](double seconds) {
        _untilUpdate -= seconds;
        if (_untilUpdate >= 0)
            return;
        // Waiting only for the fraction of a second makes the next update fall on a whole one:
        // with 90.4 seconds left it waits 0.4, then about 1 each time. Without a match `left` is
        // 0, so updateTimer() isn't called and the days until the league stay on show.
        const double left = _match ? _match->relativeTime() : 0;
        // Counts down in step with the page of the match.
        _untilUpdate = left > 0 ? std::fmod(left / C::SECOND, REFRESH) : REFRESH;
        // "tomorrow" becomes "today" at midnight, and the hour changes with the time zone of the device.
        if (left > 0)
            updateTimer(_lastTime);
    });
}

void VNextMatch::showState(bool live)
{
    if (_timer->visible() == live)
        return; // a new background would lose a tap
    const auto look = G::theme().texture(live ? "header_match_background_live" : "header_match_background_upcoming");
    addBackground(make<ButtonBackgroundImage>(look, look, look, look));
    _date->setVisible(!live);
    _timer->setVisible(live);
}

void VNextMatch::setup(const Data& data)
{
    data.match.applyTo(_match);
    data.diffDays.applyTo(_diffDays);
    data.clickFn.applyTo(click);
    update();
    if (_match)
        _onMatch = _match->signalUpdated.listen(life(), [this] { update(); });
}

void VNextMatch::update()
{
    const Lang& lang = G::lang();
    const bool live = _match && _match->running;
    // Has to run before the branches below: without a match it empties _date, which the days until
    // the league then fill. A match that isn't live resets the clock, so an old time can't return
    // later.
    updateTimer(live ? _lastTime : 0);
    if (_match) {
        showState(live);
        const auto shorten = [](const std::string& name) { return isolated(StringUtils::truncate(name, NAME_LENGTH)); };
        const auto scoreOf = [](const MatchTeam& side) { return std::to_string(side.score); };
        const auto& dom = *_match->dom;
        const auto& ext = *_match->ext;
        _title->setText(live
                ? shorten(dom.name()) + " (" + scoreOf(dom) + "-" + scoreOf(ext) + ") " + shorten(ext.name())
                : _match->title());
    } else if (_diffDays) {
        showState(false);
        _title->setText(lang.t("league.title"));
        _date->setText(LangUtils::count(lang, "league.comingSoonShort", _diffDays));
    }
}

void VNextMatch::updateTimer(double time)
{
    _lastTime = time;
    const Lang& lang = G::lang();
    std::string timer, date;
    if (_match && _match->running) {
        timer = lang.t("match.showLive") + (time > 0 ? " (" + Match::timeString(time) + ")" : "");
    } else if (_match) {
        // The relative time is used only within the last hour: 59 minutes ahead shows it, while
        // exactly 60 minutes, or a start that has passed, shows the date and time.
        const double left = _match->relativeTime();
        const bool isSoon = left > 0 && left < C::HOUR;
        date = lang.t("match.next", { { "date", isSoon ? _match->getRelativeTime() : _match->getDateTime() } });
    }
    _timer->setText(timer);
    _date->setText(date);
}

void VNextMatch::cleanup()
{
    Button::cleanup();
    _onMatch.end();
    _match = nullptr;
    _lastTime = 0;
    _diffDays = 0;
    click = nullptr;
}

}
