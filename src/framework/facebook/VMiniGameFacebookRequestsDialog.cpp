#include "framework/facebook/VMiniGameFacebookRequestsDialog.h"

namespace framework {

void VMiniGameFacebookRequestsDialog::setup(const Data& data)
{
    data.requests.applyTo(_requests);
    data.selectFn.applyTo(_selectFn);
    list->setItems(_requests);
    select(true);
}

// Leaves out requests that can't be accepted now. The list selects them, too, but shows no check mark for them.
void VMiniGameFacebookRequestsDialog::onSubmit()
{
    Requests selected;
    for (const int at : list->selectedIndices())
        if (const auto& request = _requests[std::size_t(at)]; request->enabled)
            selected.push_back(request);
    _selectFn(selected);
}

}
