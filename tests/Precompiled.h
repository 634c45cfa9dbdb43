// Compiled once for all tests: what nearly every one needs and what hardly changes. The player's data isn't in it, so
// that an edit of a container compiles only the tests that use it.
#pragma once
#include "data/Precompiled.h"
#include "net/SessionFixture.h"
#include "ui/MessageFixture.h"
#include "ui/Precompiled.h"
