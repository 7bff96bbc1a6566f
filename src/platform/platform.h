// Everything of the platform that screens use; the precompiled header of the levels above.
#pragma once
#include "platform/base/clock.h"
#include "platform/base/jobs.h"
#include "platform/base/log.h"
#include "platform/data/value.h"
#include "platform/device/app.h"
#include "platform/draw/library.h"
#include "platform/draw/shape.h"
#include "platform/text/html.h"
#include "platform/text/input.h"
#include "platform/motion/script.h"
#include "platform/net/net.h"
#include "platform/sound/sound.h"
