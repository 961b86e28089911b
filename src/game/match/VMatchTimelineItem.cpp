#include "game/match/VMatchTimelineItem.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/match/Match.h"
#include "game/match/StatisticEvent.h"
#include "game/player/Player.h"
#include "ui/IconLabel.h"

namespace game {

constexpr double BOX_WIDTH = 72, TIME_MARGIN = 3;

void VMatchTimelineItem::construct()
{
    VItem::construct();
    _timeBox = &add<Image>(ScaleGridTexture(G::theme().texture("position_background"), { 8, 0, 30, 0 }));
    _timeBox->setWidth(BOX_WIDTH);
    _timeBox->setY(half(h() - _timeBox->height()));
    _time = put(G::theme().createTextBlack());
    _time->setWidth(BOX_WIDTH - 2 * TIME_MARGIN);
    _time->setY(half(h() - _time->boxHeight()));
    const auto addLabel = [this](HorizontalAlign align) {
        auto* const label = addIconLabel("icon_goal");
        label->setHorizontalAlign(align);
        label->setIconAlign(align);
        return label;
    };
    _home = addLabel(HorizontalAlign::Right);
    _away = addLabel(HorizontalAlign::Left);
}

static std::string nameOf(const Ref<StatisticPlayer>& player)
{
    return player && player->player ? player->player->replayName() : "";
}

// The home side's text is mirrored, so that the score is always next to the middle.
static std::string textOf(const StatisticEvent& event, bool atHome)
{
    const auto name = nameOf(event.player);
    if (event.type == StatisticEvent::CHANGE) {
        const auto in = nameOf(event.player2), out = "(" + name + ")";
        return atHome ? out + " " + in : in + " " + out;
    }
    if (event.type != StatisticEvent::GOAL)
        return name;
    const auto score = std::to_string(event.scoreDom) + "-" + std::to_string(event.scoreExt);
    const auto own = event.ownGoal ? "(" + G::lang().t("match.statistics.ownGoal") + ")" : "";
    if (atHome)
        return (own.empty() ? "" : own + " ") + name + " " + score;
    return score + " " + name + (own.empty() ? "" : " " + own);
}

static std::string iconOf(const StatisticEvent& event)
{
    if (event.type == StatisticEvent::CARD)
        return "icon_card_" + event.cardColor;
    if (event.carried)
        return "icon_touchdown";
    return "icon_" + event.type;
}

void VMatchTimelineItem::show(const Ref<StatisticEvent>& event)
{
    VItem::setData(event);
    const auto watch = [&](const Ref<StatisticPlayer>& side) {
        return side && side->player ? side->player->signalUpdated.listen(life(), [this, event] { show(event); })
                                    : Handle();
    };
    _onPlayer = watch(event->player);
    _onPlayer2 = watch(event->player2);
    _time->setText(Match::timeString(event->time));
    const bool atHome = event->dom != event->ownGoal;
    setShade(atHome ? "blue" : "red", true);
    _home->setVisible(atHome);
    _away->setVisible(!atHome);
    auto& label = atHome ? *_home : *_away;
    label.iconImage()->setTexture(G::theme().texture(iconOf(*event)));
    label.iconImage()->readjustSize();
    label.setText(textOf(*event, atHome));
}

void VMatchTimelineItem::setW(double w)
{
    VItem::setW(w);
    _timeBox->setX(half(w - BOX_WIDTH));
    _time->setX(_timeBox->x() + TIME_MARGIN);
    const double room = _timeBox->x() - spacing - padding;
    _home->setX(padding);
    _home->setW(room);
    _away->setX(w - padding - room);
    _away->setW(room);
}

}
