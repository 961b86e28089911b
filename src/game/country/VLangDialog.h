#pragma once

#include "game/view/VDialog.h"
#include "ui/IfGiven.h"

namespace game {

// A dialog to choose the language. It closes after the choice.
class VLangDialog : public VDialog {
public:
    struct Data {
        // Language codes to choose from; absent stands for none.
        IfGiven<std::vector<std::string>> languages {};
        IfGiven<std::string> selectedLang {};
    };

    VLangDialog()
    {
        classNames.push_back("language");
        isModal = true;
    }

    // The caller reads the selected language here after the dialog has closed. Without a choice, it is that of setup().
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
