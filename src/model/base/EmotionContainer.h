// Animals and bombs that appear in the player's territory, where and when the server decides.
#pragma once
#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"

namespace game {
namespace proto {
struct INFO_EMOTION;
}

struct EmotionObj {
    explicit EmotionObj(const ObjID& id) : MyObjID(id) {}
    void SetData(const proto::INFO_EMOTION& record);
    bool Expired() const { return RemoveFlag; }

    const ObjID MyObjID;
    EnumEmotionType EmotionType{};
    std::int32_t LineIndex = 0;  // the animal's path, the bomb's place
    std::int32_t UnitIndex = 0;  // the animal's model in the table's list, from 1
    bool RemoveFlag = false;
};

struct DATA_BASE_INFO_EMOTION {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_EMOTION;
};
struct DATA_BASE_INFO_EMOTION_ANIMAL_REWARD {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_EMOTION_ANIMAL_REWARD;
    ObjID objID;
    std::vector<ObjID> resources;
};
struct DATA_BASE_INFO_EMOTION_BOMB_RESULT {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_EMOTION_BOMB_RESULT;
    ObjID objID;  // empty when the server refused
    bool result = false;
    std::vector<ObjID> resources;
};

class EmotionContainer final : public TBaseObjContainer<EmotionContainer, EmotionObj, DATA_BASE_INFO_EMOTION> {
public:
    static ObjID ExportObjID(const proto::INFO_EMOTION& record);
    std::vector<Ptr<const EmotionObj>> GetSpawnList(EnumEmotionType type) const;  // only those with a place

private:
    static std::optional<EnumEmotionType> PlacedType(const EmotionObj& emotion);
    Index<std::optional<EnumEmotionType>> m_byType{this, PlacedType};
};

}  // namespace game
