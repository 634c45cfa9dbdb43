// The storyline of a server, step by step, and the contents that its steps open and close.
#pragma once
#include <array>

#include "core/Enums.h"
#include "data/tables/base/COMMON_CHRONICLE_INFO.h"

namespace game {

struct ChronicleRow final : gen::COMMON_CHRONICLE_INFO_TABLENEW {
    // What the chronicle's window shows beside a step. Type 1 is a reward of the step's mission, 2 a picture with
    // texts, 3 a content.
    struct SlotInfo {
        std::uint32_t Type = 0;
        std::uint32_t Index = 0;
        std::string_view Title, Desc, IconSpriteKey;
    };
    std::array<SlotInfo, 3> ListSlots() const {
        return {{{Slot01_Type, Slot01_Index, Slot01_Title, Slot01_Desc, Slot01_SpriteKey},
                 {Slot02_Type, Slot02_Index, Slot02_Title, Slot02_Desc, Slot02_SpriteKey},
                 {Slot03_Type, Slot03_Index, Slot03_Title, Slot03_Desc, Slot03_SpriteKey}}};
    }
};

class COMMON_CHRONICLE_INFO final : public gen::COMMON_CHRONICLE_INFO<ChronicleRow> {
public:
    // The content of a category that a step opens. A region is found by the step that closes it. If there are several,
    // the last one counts.
    const tagCHRONICLECONTENTS* GetContentStartData(std::int64_t category, std::uint32_t stepKIND) const {
        const auto step = static_cast<EnumChronicleCategory>(category) == EnumChronicleCategory::FieldRegion
                              ? &tagCHRONICLECONTENTS::ChronicleEndKIND
                              : &tagCHRONICLECONTENTS::ChronicleStartKIND;
        const tagCHRONICLECONTENTS* found = nullptr;
        for (const tagCHRONICLECONTENTS& content : GetContainerCHRONICLECONTENTS(category)) {
            if (content.*step == stepKIND) found = &content;
        }
        return found;
    }
};

}  // namespace game
