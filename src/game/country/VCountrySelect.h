#pragma once

#include "game/view/VDialog.h"
#include "ui/IfGiven.h"

namespace game {

// A dialog to choose a country, sorted by name.
class VCountrySelect : public VDialog {
public:
    struct Data {
        IfGiven<std::string> country {}; // code of the country that is selected at first
        // Country codes to choose from. The selected country is added if it is missing.
        IfGiven<std::vector<std::string>> countries {};
        IfGiven<Fn<void(const std::string& country)>> selectFn {}; // has to close the dialog
    };

    void init() override;
    void setup(const Data& data);
    void cleanup() override;

protected:
    void layOut(Room inner) override;

private:
    void showCountry();

    std::string _country;
    std::vector<std::string> _countries;
    Fn<void(const std::string&)> _selectFn;

    Ref<ListOf<Boxed<std::string>>> _list;
    bool _centered = false; // whether the list was scrolled to the selected country after the first layout
};

}
