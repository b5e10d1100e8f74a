/*
 * Gives null, range and key checks one throwing call each.
 */
#include "core/Fault.h"

namespace core {

void throwNull() { throw NullReference(); }
void throwRange() { throw OutOfRange(); }
void throwKey() { throw KeyMissing(); }

}
