#pragma once

#include "framework/facebook/VMiniGameFacebookPickDialog.h"
#include "services/facebook/FacebookRequest.h"
#include "ui/IfGiven.h"

namespace framework {

// Lets the manager select which requests and gifts of his friends to accept.
class VMiniGameFacebookRequestsDialog : public VMiniGameFacebookPickDialog {
public:
    using Requests = std::vector<Ref<FacebookRequest>>;
    struct Data {
        IfGiven<Requests> requests {};
        IfGiven<Fn<void(const Requests& selected)>> selectFn {}; // called on submit, perhaps with none; not on close
    };

    VMiniGameFacebookRequestsDialog() { classNames.insert(classNames.end(), { "facebook", "facebook.requests" }); }

    void setup(const Data& data); // also selects all requests

protected:
    void onSubmit() override;

private:
    Requests _requests;
    Fn<void(const Requests&)> _selectFn;
};

}
