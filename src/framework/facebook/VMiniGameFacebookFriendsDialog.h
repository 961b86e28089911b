#pragma once

#include "framework/facebook/VMiniGameFacebookPickDialog.h"
#include "services/facebook/FacebookFriend.h"
#include "ui/IfGiven.h"
#include "ui/Input.h"

namespace framework {

// Lets the manager select some of his friends. At first all are selected.
class VMiniGameFacebookFriendsDialog : public VMiniGameFacebookPickDialog {
public:
    using Friends = std::vector<Ref<FacebookFriend>>;
    struct Data {
        IfGiven<Friends> items {};
        IfGiven<Fn<void(const Friends& selected)>> selectFn {}; // called by the submit button; must close the dialog
    };

    VMiniGameFacebookFriendsDialog() { classNames.insert(classNames.end(), { "facebook", "facebook.friends" }); }

    Ref<Input> input;

    // The theme must call this once, before the dialog gets its size.
    void addSearch(Ref<Input> search);
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;
    // Selects all friends or none, including those that the search hides.
    void select(bool all) override;
    void onSubmit() override;

private:
    void filter();
    void onSelect();

    Friends _items;
    Friends _current; // the friends that match the search
    Fn<void(const Friends&)> _selectFn;
    Handle _onSelect;
    Handle _delayedFilter;
};

}
