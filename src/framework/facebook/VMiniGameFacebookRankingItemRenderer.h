#pragma once

#include "framework/facebook/FacebookRanking.h"
#include "framework/facebook/VMiniGameFacebookPicture.h"
#include "framework/view/VMiniGameRow.h"
#include "ui/InfiniteContainerItemButton.h"
#include "ui/ListOf.h"

namespace framework {

// A position in a ranking of friends. A null position, or one without a friend, shows `inviteText`.
class VMiniGameFacebookRankingItemRenderer
    : public RowOf<FacebookRankingItem, VMiniGameRow<InfiniteContainerItemButton>> {
public:
    std::string inviteText = "!Invite Friends";

    // The theme adds all three parts, once each.
    void addUsername(Ref<Text> text) { _username = put(std::move(text)); }
    void addPicture(Ref<VMiniGameFacebookPicture> image) { _picture = put(std::move(image)); }
    void addScore(Ref<IconLabel> label) { _score = put(std::move(label)); }

protected:
    void show(const Ref<FacebookRankingItem>& place) override;
    void layOut() override;

private:
    Ref<Text> _username;
    Ref<VMiniGameFacebookPicture> _picture;
    Ref<IconLabel> _score;
};

}
