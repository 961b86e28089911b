#pragma once

#include "core/windows/FullScreenView.h"
#include "core/windows/ScrolledText.h"

namespace core {

// Shows the log, and reads it again after each interval.
class LogViewer : public FullScreenView {
public:
    explicit LogViewer(Millis interval = Millis(100));

    void reposition() override;

protected:
    void construct() override;

private:
    void refresh();
    void copy() const;
    void toggleEnd(); // scrolls to the end and stays there, or to the start

    Millis _interval;
    bool _staysAtEnd = true; // whether the end of the log stays in sight
    ScrolledText* _log;
    Handle _refreshing;
};

}
