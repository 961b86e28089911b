#pragma once

#include "core/Forward.h"

namespace server {

using namespace runtime;

class Host;
class Office;
class Store;
struct Session;

}
