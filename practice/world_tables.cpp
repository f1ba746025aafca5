#include "practice/world_tables.h"
