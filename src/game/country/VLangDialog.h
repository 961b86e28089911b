#pragma once

#include "game/view/VDialog.h"
#include "ui/Given.h"

namespace game {

// The languages of the game. A choice closes it.
class VLangDialog : public VDialog {
public:
    struct Data {
        // By their codes.
        Given<std::vector<std::string>> languages {};
        Given<std::string> selectedLang {};
    };

    VLangDialog()
    {
        classNames.push_back("language");
        isModal = true;
    }

    // What the manager has chosen, once it is closed.
    std::string selectedLang;

    void init() override;
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;

private:
    Image* _globe = nullptr;
    Ref<ListOf<Boxed<std::string>>> _lang;
};

}
