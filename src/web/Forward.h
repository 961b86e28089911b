#pragma once

#include "services/Forward.h"

namespace web {

using namespace services;

}
