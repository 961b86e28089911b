/*
 * Lets the manager choose a match bonus and shows its effect and cost while he moves the slider. A
 * move refreshes the figures at once and schedules send() after SAVE_AFTER, which hands the share
 * to the owner's function. An update of the team refreshes the view too, and _onMoved tells
 * whether the slider may then be set to the team's value.
 */
#include "game/match/VMatchBonus.h"

#include "core/Lang.h"
#include "core/LangUtils.h"
#include "game/C.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/team/Team.h"
#include "game/view/VHeaderCurrency.h"

namespace game {

constexpr Millis SAVE_AFTER = 1s;

void VMatchBonus::construct()
{
    auto& theme = G::theme();
    _title = put(theme.createTextWhite());
    _title->setText(G::lang().t("team.carac.matchBonus"));
    _effect = addGauge("quality");
    _cost = addGauge("money");
    _slider = put(theme.createSlider());
    _slider->setPosition(_effect->w() + 2 * theme.gap, _effect->y() + half(_effect->h() - _slider->height()));
    _slider->signalChange.listen(life(), [this] {
        showFigures();
        _onMoved = delayedCall(life(), SAVE_AFTER, [this] { send(); });
    });
}

Ref<VHeaderCurrency> VMatchBonus::addGauge(const std::string& type)
{
    auto& gauge = add<VHeaderCurrency>(type);
    gauge.badge().setVisible(false);
    gauge.setTouchable(false);
    gauge.setY(_title->height());
    return gauge;
}

void VMatchBonus::setup(const Data& data)
{
    data.team.applyTo(_team);
    data.matchBonusFn.applyTo(_matchBonusFn);
    // Renewed with each setup, since the team may have changed. Without a team there is nothing to
    // follow.
    _onTeam = _team ? _team->signalUpdated.listen(shown(), [this] { show(); }) : Handle();
    setVisible(bool(_matchBonusFn));
    show();
}

void VMatchBonus::show()
{
    // Keeps the slider where it is if the manager's last change isn't saved yet.
    if (_team && !_onMoved.live())
        _slider->setProgress(isSet(_team->matchBonus) ? _team->matchBonus : 0);
    showFigures();
}

void VMatchBonus::showFigures()
{
    const double share = _slider->progress();
    // Without a team the effect is worked out for level 1, and the cost stays empty.
    const double impact = C::matchBonusImpact(_team ? unsigned(_team->level) : 1);
    // The effect is rounded down: an impact of 15 at half the slider is 7.5 and is shown as 7.
    _effect->setTextLabel("+" + LangUtils::percent(G::lang(), std::floor(share * impact)));
    _cost->setTextLabel(_team ? G::lang().number(_team->_matchBonusSum(share)) : "");
}

void VMatchBonus::save()
{
    if (!_onMoved.live())
        return;
    // Ends the waiting call first, or it would send the same change again later.
    _onMoved.end();
    send();
}

void VMatchBonus::send()
{
    // Moving the slider away and back to the saved value within the delay sends nothing.
    if (_matchBonusFn && _team && _slider->progress() != _team->matchBonus)
        _matchBonusFn(_slider->progress());
}

void VMatchBonus::setW(double w)
{
    Container::setW(w);
    _title->setWidth(w);
    _cost->setX(w - _cost->w());
    // The slider fills the room up to the cost, less two gaps, so the cost has to be placed before
    // this.
    _slider->setW(_cost->x() - 2 * G::theme().gap - _slider->x());
}

}
