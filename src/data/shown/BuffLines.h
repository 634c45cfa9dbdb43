// Buffs as windows list them: what each changes, and by how much.
//     for (const auto& [title, value] : Util::BuffAllToString(buff)) …
#pragma once
#include <string>
#include <vector>

#include "data/loading/Rows.h"
#include "data/shown/BuffText.h"

namespace game::Util {

struct BuffLine {
    std::string title, value;
    bool operator==(const BuffLine&) const = default;
};
BuffLine BuffToString(const IQDTBuff* buff, eBuffString option = eBuffString::DEFAULT);  // the first shown property
std::vector<BuffLine> BuffAllToString(const IQDTBuff* buff, eBuffString option = eBuffString::DEFAULT);

std::string BuffFullString(const IQDTBuff* buff, eBuffString option = eBuffString::DEFAULT);  // title and value
std::string GetRoleBuffText(List<ObjID> buffs, eBuffString option = eBuffString::DEFAULT);    // one line for each buff
std::string BuffEffectString(std::uint64_t buffEffectID);                                     // the effect's own name

}  // namespace game::Util
