#pragma once

#include "framework/facebook/VMiniGameFacebookPickDialog.h"
#include "services/facebook/FacebookFriend.h"
#include "ui/Given.h"
#include "ui/Input.h"

namespace framework {

// Picks some of the manager's friends: all at first.
class VMiniGameFacebookFriendsDialog : public VMiniGameFacebookPickDialog {
public:
    using Friends = std::vector<Ref<FacebookFriend>>;
    struct Data {
        Given<Friends> items {};
        Given<Fn<void(const Friends& selected)>> selectFn {};
    };

    VMiniGameFacebookFriendsDialog() { classNames.insert(classNames.end(), { "facebook", "facebook.friends" }); }

    Ref<Input> input;

    void addSearch(Ref<Input> search);
    void setup(const Data& data);

protected:
    void layOut(Room inner) override;
    void select(bool all) override;
    void onSubmit() override;

private:
    void filter();
    void onSelect();

    Friends _items;
    Friends _current; // what the search has found
    Fn<void(const Friends&)> _selectFn;
    Handle _onSelect;
    Handle _delay;
};

}
