#include "game/field/FieldBall.h"

#include "game/field/Field.h"

namespace game {

bool FieldBall::arrow() const { return field->isStrategy(); }

}
