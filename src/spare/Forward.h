#pragma once

#include "services/Forward.h"
#include "ui/Forward.h"

namespace spare {

using namespace services;
using namespace ui;

}
