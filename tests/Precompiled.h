// Headers that nearly every test needs and that hardly change, compiled once for all tests. The player's data isn't
// among them, so that an edit of a container recompiles only the tests that use it.
#pragma once
#include "data/Precompiled.h"
#include "net/SessionFixture.h"
#include "ui/MessageFixture.h"
#include "ui/Precompiled.h"
