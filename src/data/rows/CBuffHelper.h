// Helpers for buffs: the kinds of index buffs, which have no rows of their own, keys for what a buff changes, and the
// sum of a content's properties for one effect.
//     CBuffHelper::MakeIndexBuffKIND(123, 7)   // 900070000000123, step 7 of buff 123
#pragma once
#include <cstdint>

#include "core/ObjID.h"
#include "core/containers/HashCombine.h"
#include "core/content/BuffValue.h"

namespace game {

class BuffProperties;

class CBuffHelper {
public:
    static constexpr std::uint64_t INDEXBUFF_KIND_MARKER = 900'000'000'000'000;
    static constexpr std::uint64_t MAX_INDEXBUFF_DEPTH = 10'000;

    struct IndexBuff {
        std::uint64_t KIND = 0;  // the buff that this is a step of
        std::uint32_t index = 0;
    };
    static constexpr std::uint64_t MakeIndexBuffKIND(std::uint64_t KIND, std::uint32_t index) {
        return INDEXBUFF_KIND_MARKER + index % MAX_INDEXBUFF_DEPTH * kIndex + KIND % kIndex;
    }
    static constexpr bool IsIndexBuffKIND(std::uint64_t KIND) { return KIND / INDEXBUFF_KIND_MARKER == 1; }
    static constexpr IndexBuff ExtractFromIndexBuffKIND(std::uint64_t KIND) {
        if (!IsIndexBuffKIND(KIND)) return {KIND, 0};
        const std::uint64_t digits = KIND % INDEXBUFF_KIND_MARKER;
        return {digits % kIndex, static_cast<std::uint32_t>(digits / kIndex)};
    }

    // The key is the same on every device.
    static constexpr std::uint64_t MakeBuffKey(std::uint64_t targetID, std::uint64_t effectID,
                                               EnumBuffRecipient recipient) {
        return HashCombine().Combine(targetID).Combine(effectID).Combine(static_cast<std::uint8_t>(recipient)).Result();
    }

    // Adds to `sum` what the properties change about an effect, including properties of other effects that count for
    // it. ObjIDAnalyzer::FindBuffValueInBuffProperties leaves those out. To add up several contents, pass on the sum so
    // far: separate sums would be rounded differently.
    static BuffValue GetBuffValue(const BuffProperties& properties, std::uint64_t effectID, BuffValue sum = {});

private:
    static constexpr std::uint64_t kIndex = 10'000'000'000;
};

}  // namespace game
