#pragma once

#include "game/view/VDialog.h"
#include "ui/Given.h"

namespace game {

// All countries by their names, to choose one.
class VCountrySelect : public VDialog {
public:
    struct Data {
        Given<std::string> country {};
        // By their codes. The chosen one comes to them when it is missing.
        Given<std::vector<std::string>> countries {};
        Given<Fn<void(const std::string& country)>> selectFn {};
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
    bool _centered = false; // at the size in which it shows
};

}
