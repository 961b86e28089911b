#pragma once

#include "framework/view/VMiniGameDialogMessage.h"

namespace framework {

// An announcement from the server or the configuration.
class VMiniGameDialogPopup : public VMiniGameDialogMessage { };

}
