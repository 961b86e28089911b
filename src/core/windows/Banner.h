#pragma once

#include "core/Deferred.h"
#include "core/windows/Plate.h"
#include "core/windows/UIContainer.h"
#include "runtime/display/TextBox.h"

namespace core {

// A short message, by default at the lower edge of the stage. Each banner can be shown only once.
class Banner : public UIContainer {
public:
    Banner();

    VerticalAlign position = VerticalAlign::Bottom; // on the stage

    // Shows the banner for so many seconds or, if they are negative, until it is clicked. Resolves with true when the
    // banner has disappeared.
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
