#pragma once

#include "tests/HeardLog.h"
