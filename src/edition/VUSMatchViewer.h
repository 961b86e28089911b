#pragma once

#include "edition/Forward.h"
#include "game/field/VMatchViewer.h"

namespace edition {

// Also shows where the play starts and how far it has to come.
class VUSMatchViewer : public VMatchViewer {
public:
    void init() override;
    void setup(const Data& data) override;

protected:
    Ref<VMatchInfo> createInfo() override;

private:
    void showPhase(int down, double start, double objective);

    Ref<VUSMatchInfo> _info;
    Ref<Quad> _scrimmage;
    Ref<Quad> _firstDown;
    Handle _onPhase;
};

}
