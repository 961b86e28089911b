#pragma once

#include "core/Deferred.h"
#include "core/windows/Plate.h"
#include "core/windows/UIContainer.h"
#include "runtime/display/TextBox.h"

namespace core {

// A short message at the lower edge, which disappears after a while or when it is clicked.
class Banner : public UIContainer {
public:
    Banner();

    // Resolves with true when the banner has disappeared. With negative seconds, it stays until it is clicked.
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
