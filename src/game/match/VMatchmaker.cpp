#include "game/match/VMatchmaker.h"

#include "core/Lang.h"
#include "game/G.h"
#include "game/Theme.h"
#include "game/view/Boxed.h"

namespace game {

constexpr double DESCRIPTION_WIDTH = 500, REWARDS_WIDTH = 414;

void VMatchmaker::init()
{
    VPage::init();
    auto& theme = G::theme();
    title->setVisible(false);
    addFog();
    _picture = make<Image>(theme.texture("quick_training", "misc2"));
    addChild(_picture);
    auto letters = theme.textSettingsWhite;
    letters.setAutoSizeV(true);
    letters.width = int(DESCRIPTION_WIDTH);
    _description = theme.createText(letters);
    _description->setText(G::lang().t("match.matchmaker.description"));
    addChild(_description);
    _rewards = theme.createInfiniteList<VMatchmakerRewardItem>();
    addChild(_rewards);
    _search = theme.createButtonMain(G::lang().t("match.matchmaker.action.search"));
    _search->setW(Theme::buttonLargeW);
    addButton(_search);
}

void VMatchmaker::setup(const Data& data)
{
    using Reward = VMatchmakerRewardItem::Reward;
    _rewards->setItems({ nullptr, make<Boxed<Reward>>(Reward { "money", data.rewards.money }),
        make<Boxed<Reward>>(Reward { "fans", data.rewards.fans }) });
    data.searchFn.applyTo(_search->click);
    _search->setEnabled(bool(_search->click));
}

void VMatchmaker::resize(double width, double height)
{
    VPage::resize(width, height);
    if (!_search)
        return;
    const double gap = G::theme().gap;
    double y = innerT();
    const auto place = [&](DisplayObject& part, double w) {
        part.setX(innerL() + half(innerW() - w));
        part.setY(y);
        y += part.height() + gap;
    };
    place(*_picture, _picture->width());
    place(*_description, DESCRIPTION_WIDTH);
    _rewards->setX(innerL() + half(innerW() - REWARDS_WIDTH));
    _rewards->setY(y);
    _rewards->resize(REWARDS_WIDTH, innerB() - y);
}

}
