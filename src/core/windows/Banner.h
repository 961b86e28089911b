#pragma once

#include "core/Deferred.h"
#include "core/windows/Plate.h"
#include "core/windows/UIContainer.h"
#include "runtime/display/TextBox.h"

namespace core {

// A short message at the lower edge that goes by itself, or when it is clicked.
class Banner : public UIContainer {
public:
    Banner();

    // Below 0 seconds it waits for the click. True when it has gone.
    Promise<bool> show(const std::string& text, double seconds = -1);
    void hide();
    void reposition() override;

protected:
    bool isModal() const override { return false; }

private:
    Group* _panel;
    Plate* _background;
    TextBox* _label;
    Deferred<bool> _gone;
    bool _hiding = false;
};

}
