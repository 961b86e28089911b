#pragma once

#include "game/view/VDialog.h"
#include "ui/IfGiven.h"
#include "ui/Input.h"

namespace game {

class Team;
class VFlag;

// The dialog in which the manager names his club and chooses its country.
class VTeamInfoDialog : public VDialog {
public:
    using SelectCountry = Fn<std::optional<Promise<std::string>>(const std::string& country)>;
    using Save = Fn<std::optional<Promise<>>(const Ref<Team>& team)>;
    struct Data {
        // A copy of the club. What the manager enters is written into it just before saveFn gets it.
        IfGiven<Ref<Team>> team {};
        // Lets the manager choose a country, and resolves with its code.
        IfGiven<SelectCountry> selectCountryFn {};
        IfGiven<Save> saveFn {};
        // Lets the manager sign in to an account; null hides the button.
        IfGiven<Action> connectFn {};
    };

    void init() override;
    void setup(const Data& data);
    void focus() override { _name->focus(); }

protected:
    void layOut(Room inner) override;

private:
    void onChange();
    void setCountry(const std::string& country);
    std::optional<Promise<>> save();

    Ref<Team> _team;
    std::string _country;
    SelectCountry _selectCountryFn;
    Save _saveFn;

    Ref<Button> _connect;
    Ref<Text> _nameTitle;
    Ref<Input> _name;
    Ref<Text> _countryTitle;
    Ref<Button> _countryButton;
    Ref<VFlag> _flag;
    Ref<Button> _save;
};

}
