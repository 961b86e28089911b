#pragma once

#include "game/view/VDialog.h"
#include "ui/Action.h"

namespace game {

// The index of all help topics.
class VHelpsList : public VDialog {
public:
    struct Topic {
        std::string text; // key of the title
        Action clickFn {}; // the list closes afterwards
    };
    struct Data {
        std::vector<Topic> list {};
    };

    VHelpsList() { classNames.push_back("small"); }

    void init() override;
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;

private:
    Ref<ListOf<Boxed<Topic>>> _list;
};

}
