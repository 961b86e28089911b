#pragma once

#include "framework/Member.h"
#include "ui/Button.h"
#include "ui/IfGiven.h"

namespace framework {

// A button for the member's balance of a currency. Derived classes show it in update().
class VMiniGameCurrency : public Button {
public:
    struct Data {
        IfGiven<Ref<Member>> member {};
        IfGiven<Action> clickFn {};
    };

    using Button::Button;

    void setup(const Data& data);
    void cleanup() override; // keeps the member, but ignores his changes until the next setup()

protected:
    Member* member() const { return _member.get(); }
    // Shows the balance. Also called when there is no member.
    virtual void update() { }

private:
    Ref<Member> _member;
    Handle _onMember;
};

class VMiniGamePremium : public VMiniGameCurrency {
public:
    using VMiniGameCurrency::VMiniGameCurrency;

protected:
    void update() override;
};

}
