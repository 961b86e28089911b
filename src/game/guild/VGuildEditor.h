#pragma once

#include "game/guild/VGuildTeamItem.h"
#include "game/view/VPage.h"
#include "ui/Action.h"
#include "ui/Input.h"
#include "ui/Slider.h"

namespace game {

// The page to edit a guild and its members' titles.
class VGuildEditor : public VPage, public IGuildScreen {
public:
    struct Data {
        IfGiven<Ref<Guild>> guild {}; // a copy; the form writes each change into it at once
        IfGiven<unsigned> pointsRequiredMax {}; // most fans that the guild can require of new members
        IfGiven<Action> countryFn {}; // lets the manager choose the guild's country
        IfGiven<Action> saveFn {};
        // Called when the manager taps a member.
        IfGiven<Fn<void(const Ref<GuildTeam>&)>> selectTeamFn {};
    };

    void init() override;
    void setup(const Data& data);
    void update() override;
    void cleanup() override;

    Ref<Guild> shownGuild() const override { return _guild; }

protected:
    void layOut(Room inner) override;

private:
    void initForm();
    Ref<Text> addCaption(const char* key);
    void showPoints();

    Ref<Guild> _guild;
    Handle _onGuild;
    unsigned _pointsRequiredMax = 0;

    std::vector<Ref<DisplayObject>> _form; // captions and fields above the slider, from top to bottom
    Ref<Input> _name;
    Ref<Button> _country;
    VFlag* _flag = nullptr;
    Ref<TextArea> _description;
    Ref<Tabs> _privacy;
    Ref<Slider> _points;
    Ref<VHeaderCurrency> _pointsText;
    Ref<Button> _save;
    Ref<Image> _divider;
    Ref<ListOf<GuildTeam>> _list;
};

}
