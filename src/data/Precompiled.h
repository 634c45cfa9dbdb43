// Precompiled for this folder and those that are built after it: headers that nearly every file includes anyway and
// that hardly change.
#pragma once
#include "core/EnumNames.h"
#include "core/ObjID.h"
#include "core/QDebug.h"
#include "core/TSingleton.h"
#include "core/containers/HashMap.h"
#include "core/text/Format.h"
#include "core/time/Time.h"
#include "data/loading/TblSingleton.h"
#include "engine/Precompiled.h"

// Instantiated here once, so that it isn't done again in each file.
template class std::vector<game::ObjID>;
template class std::span<const game::ObjID>;
template class std::vector<int>;
template class std::vector<std::int64_t>;
template class std::vector<std::string>;
