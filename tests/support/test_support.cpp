#include "tests/support/headless_client.h"
