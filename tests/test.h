// What every test includes: the checks, and what many tests share.
#pragma once
#include <doctest/doctest.h>
#include <memory>
#include "platform/platform.h"

using namespace platform;
