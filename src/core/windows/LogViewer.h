#pragma once

#include "core/windows/FullScreenView.h"

namespace core {

// Shows the log as it grows.
class LogViewer : public FullScreenView {
public:
    explicit LogViewer(Millis interval = Millis(100));

    void reposition() override;

protected:
    void construct() override;

private:
    void refresh();
    void copy() const;
    void toggle();
    void scrollTo(double y);
    void follow();

    Millis _interval;
    // Whether it stays at the end of the log.
    bool _tail = true;
    Group* _view;
    Quad* _ground; // takes the touches between the letters
    TextBox* _text;
    Handle _refreshing;
};

}
