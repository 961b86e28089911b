#pragma once

#include "runtime/Forward.h"

namespace server {

using namespace runtime;

class Host;
class Store;
struct Session;

}
