#include "edition/USCUI.h"

#include "edition/VUSMatchSummary.h"
#include "edition/VUSMatchViewer.h"

namespace edition {

void USCUI::init()
{
    overrideView<VMatchViewer, VUSMatchViewer>();
    overrideView<VMatchSummary, VUSMatchSummary>();
    CUI::init();
}

}
