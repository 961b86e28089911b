#pragma once

#include "core/windows/FullScreenView.h"
#include "core/windows/ScrolledText.h"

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

    Millis _interval;
    bool _staysAtEnd = true;
    ScrolledText* _log;
    Handle _refreshing;
};

}
