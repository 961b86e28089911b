#pragma once

#include "society/VMiniGameView.h"
#include "society/guild/MiniGameGuilds.h"
#include "ui/Action.h"
#include "ui/IfGiven.h"
#include "ui/Input.h"
#include "ui/Select.h"

namespace society {

// The form for a new guild or for changes to a guild.
class VMiniGameGuildEdit : public VMiniGameView {
public:
    static constexpr std::size_t TITLE_MIN = 4;
    static constexpr std::size_t TITLE_MAX = 25;
    static constexpr std::size_t DESCRIPTION_MAX = 1000;

    struct Data {
        IfGiven<Ref<SocietyMember>> member {}; // whose country is proposed for a new guild
        IfGiven<Ref<MiniGameGuild>> guild {}; // null to create a guild
        IfGiven<std::vector<std::string>> countries {}; // codes to choose from
        IfGiven<double> price {}; // on the submit button
        IfGiven<Ref<Texture>> currency {}; // icon beside the price
        IfGiven<Action> submitFn {}; // called only if all fields are valid
    };

    using VMiniGameView::VMiniGameView;

    // Fills in all fields anew, so what the manager has typed is lost.
    void setup(const Data& data);
    MiniGameGuilds::Form values() const;

protected:
    void layOut(Room inner) override;
    void construct() override;

private:
    void fill();
    void showPrice();
    std::string method() const;
    Ref<Select> createSelect(Select::TextOf format);
    Promise<> onSubmit();

    Ref<SocietyMember> _member;
    Ref<MiniGameGuild> _guild;
    std::vector<std::string> _countries;
    double _price = 0;
    Ref<Texture> _currency;
    Action _submitFn;

    Ref<Input> _title;
    Ref<TextArea> _description;
    Ref<Select> _country;
    Ref<Select> _recruiting;
    Ref<Input> _points;
    Ref<Button> _submit;
};

}
