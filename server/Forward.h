#pragma once

#include "core/Forward.h"

namespace server {

using namespace runtime;

class Host;
class Store;
struct Session;

}
