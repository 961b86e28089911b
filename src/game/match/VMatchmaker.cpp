#include "game/match/VMatchmaker.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "ui/Button.h"

namespace game {

constexpr double PANEL_WIDTH = 580, DESCRIPTION_WIDTH = 500, REWARDS_WIDTH = 414;

void VMatchmaker::init()
{
    VPage::init();
    auto& theme = G::theme();
    addStadium();
    _panel = put(theme.createScaleGridImage(theme.flatTexture));
    _picture = add<Image>(theme.texture("quick_training", "misc2"));
    auto letters = theme.textSettingsWhite;
    letters.setAutoSizeV(true);
    letters.width = int(DESCRIPTION_WIDTH);
    _description = put(theme.createText(letters));
    _description->setText(G::lang().t("match.matchmaker.description"));
    _rewards = put(theme.createTableOf<VMatchmakerRewardItem>());
    _search = theme.createButtonMain(G::lang().t("match.matchmaker.action.search"));
    _search->setW(Theme::buttonLargeW);
    addButton(_search);
}

void VMatchmaker::setup(const Data& data)
{
    using Reward = VMatchmakerRewardItem::Reward;
    _rewards->show(std::vector<Reward> { { "money", data.rewards.money }, { "fans", data.rewards.fans } });
    data.searchFn.applyTo(_search->click);
    _search->setEnabled(bool(_search->click));
}

void VMatchmaker::layOut(Room inner)
{
    const double gap = G::theme().gap, top = inner.y - gap;
    for (auto* part : each(_picture, _description))
        ui::place(*part, inner.takeTop(part->height(), gap), HorizontalAlign::Center);
    fill(*_rewards, { inner.x + half(inner.width - REWARDS_WIDTH), inner.y, REWARDS_WIDTH, inner.height });
    const double bottom = inner.y + _rewards->contentH() + 2 * gap;
    fill(*_panel, { inner.x + half(inner.width - PANEL_WIDTH), top, PANEL_WIDTH, bottom - top });
}

}
