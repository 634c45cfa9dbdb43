// Shows which members of the guild have attended today, and the rewards for their number. The player attends here, and
// leaders call the others.
#pragma once
#include "ui/controls/Controls.h"
#include "ui/guild/OwnGuildWindow.h"
#include "ui/player/PlayerTag.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {
namespace proto {
// A forward declaration is enough here, since OnAttended takes the answer by reference and never
// reads its fields.
struct GS_GUILD_MEMBER_ATTENDANCE_ACK;
}

// Both sheets are fed with plain row structs, MemberData and RewardData, and each struct has its
// own block class that draws one row.
class GUI_GuildAttendWindow final : public OwnGuildWindow {
public:
    struct MemberData {
        std::uint64_t userID = 0;
        std::string name, time;
        std::uint64_t portrait = 0;
        std::int32_t commanderRank = 0;
        // Defaulted, so it compares all the fields: two rows for the same user differ as soon as
        // the time or the rank does. A field added later takes part by itself.
        bool operator==(const MemberData&) const = default;
    };
    class MemberBlock final : public UISheetBlock<MemberData> {
    public:
        BoundGroup<PlayerTag> player{""};
        Bound<Label> lbl_Time{"lbl_Time"};

    protected:
        void OnUpdatedBlock(const MemberData& item) override;
    };
    struct RewardData {
        std::int64_t count = 0;  // of members needed
        std::vector<ObjID> rewards;
        bool isReached = false;
        bool operator==(const RewardData&) const = default;
    };
    class RewardBlock final : public UISheetBlock<RewardData> {
    public:
        Bound<Label> lbl_Count{"lbl_Count"};
        // There are four slots, but rewards can have any length, so what fills them must allow for
        // shorter and longer lists.
        BoundGroups<ItemSlot> slot_Reward{"slot_Reward", 4};
        Bound<SceneObject> go_Reached{"go_Reached"};

    protected:
        void OnUpdatedBlock(const RewardData& item) override;
    };
    Bound<UISheet> sheetMembers{"sheetMembers"}, sheetRewards{"sheetRewards"};
    // This lbl_Count belongs to the window; each RewardBlock has another one under the same name.
    Bound<Label> lbl_Count{"lbl_Count"}, lbl_Time{"lbl_Time"};  // lbl_Time: until the next day
    Bound<UIButtonEx> btn_Attend{"btn_Attend"}, btn_Request{"btn_Request"};

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;

private:
    void ShowAll();
    void PassTime();
    void AskForMembers();
    void OnClickAttend();
    void OnClickRequest();
    // The answer serves only as a signal: the members are asked for again.
    void OnAttended(const proto::GS_GUILD_MEMBER_ATTENDANCE_ACK&) { AskForMembers(); }
};

}  // namespace game
