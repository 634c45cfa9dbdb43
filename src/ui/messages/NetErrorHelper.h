// Has moved to an earlier folder, from where everybody may call it.
#pragma once
#include "net/NetErrorHelper.h"
