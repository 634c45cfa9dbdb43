// Lists the gifts that members have earned for the whole guild, and shows the gift box that these gifts fill. Members
// shoot the box to pieces with bullets, and collect its rewards here.
#pragma once
#include "model/guild/GiftBurst.h"
#include "model/guild/GuildGiftContainer.h"
#include "ui/controls/Controls.h"
#include "ui/controls/CustomPortrait.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"
#include "ui/system/WindowDisplay.h"

namespace game {
namespace proto {
struct GS_GUILD_GIFT_REWARD_ACK;
struct GS_GUILD_GIFTBOX_REWARD_ACK;
struct GS_GUILD_USE_BULLET_POINT_ACK;
}  // namespace proto

class GUI_GuildGiftWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    struct ItemData {
        Ptr<const GuildGiftObj> gift;
        ObjID ID() const { return gift->MyObjID; }
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        BoundGroup<ItemSlot> slot{"slot"};
        Bound<Label> lbl_Title{"lbl_Title"}, lbl_SubTitle{"lbl_SubTitle"};
        Bound<Sprite> spr_Face{"spr_Face"};  // of the member who has earned the gift
        Bound<CustomPortrait> customPortrait{"customPortrait"};
        Bound<SceneObject> go_Alliance{"go_Alliance"};  // for gifts from an allied guild
        Countdown time{"lbl_Time"};
        Bound<UIButtonEx> btn_Receive{"btn_Receive"};
        Bound<SceneObject> go_Received{"go_Received"};  // with the points that the gift has brought for the box
        Bound<Label> lbl_Exp{"go_Received/lbl_Exp"}, lbl_Bullet{"go_Received/lbl_Bullet"};

    protected:
        void OnInitialized() override { NotifyOnClick(btn_Receive); }
        void OnUpdatedBlock(const ItemData& item) override;
    };

    struct Mark {  // on a tab: how many gifts wait there
        Bound<SceneObject> go_New{"go_New"};
        Bound<Label> lbl_New{"go_New/lbl_New"};
    };

    Tabs tabs{"btn_Tab", nullptr, 2};  // normal gifts, epic gifts
    BoundGroups<Mark> marks{"btn_Tab", 2};
    Bound<UISheet> sheetGifts{"sheetGifts"};
    Bound<UIButtonEx> btn_ReceiveAll{"btn_ReceiveAll"}, btn_Honor{"btn_Honor"}, btn_Delete{"btn_Delete"};

    Bound<SceneObject> go_Box{"go_Box"}, go_MaxLevel{"go_Box/go_MaxLevel"}, go_Explosion{"go_Box/go_Explosion"};
    Bound<Label> lbl_BoxName{"go_Box/lbl_BoxName"}, lbl_BoxLevel{"go_Box/lbl_BoxLevel"},
        lbl_BoxExp{"go_Box/lbl_BoxExp"}, lbl_BoxDamage{"go_Box/lbl_BoxDamage"};
    Bound<ProgressBar> prog_BoxExp{"go_Box/prog_BoxExp"}, prog_BoxDamage{"go_Box/prog_BoxDamage"};
    Bound<Sprite> spr_Exp{"go_Box/spr_Exp"}, spr_Bullet{"go_Box/spr_Bullet"};
    Bound<Label> lbl_Bullet{"go_Box/lbl_Bullet"};
    Bound<UIButtonEx> btn_Box{"go_Box/btn_Box"}, btn_Fire{"go_Box/btn_Fire"};
    Bound<SceneObject> go_BoxNew{"go_Box/btn_Box/go_New"};  // how many rewards wait in the box
    Bound<Label> lbl_BoxNew{"go_Box/btn_Box/go_New/lbl_New"};
    Bound<SceneObject> go_Dimmer{"go_Dimmer"};  // dims the window behind the box's rewards until the player clicks OK
    Bound<UIButtonEx> btn_OK{"btn_OK"};

    std::string MainTitle() const override;
    bool IsFiring() const { return m_isFiring; }
    Sprite* GetGuildResourceIcon(EnumResourcePoint point) const;  // where a gift's points fly to; or null

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    void AskForNames();  // of the packages that were given
    GIFT_TYPE Type() const { return static_cast<GIFT_TYPE>(tabs.Selected() + 1); }
    void OnTab(int tab);
    void ShowGifts();
    void PassTime();
    void OnClickGift(ItemData& item);
    void OnClickReceiveAll();
    void Receive(const std::vector<ObjID>& gifts);
    void OnReceived(const proto::GS_GUILD_GIFT_REWARD_ACK& answer);
    void FlyPoints(const Block& row);
    void OnClickHonor();
    void OnClickDelete();
    void Delete(int type);

    void ShowBox();
    void OnClickBox();
    void OnBoxOpened(const proto::GS_GUILD_GIFTBOX_REWARD_ACK& answer);
    void CloseRewards();

    void Press();
    void Release();
    Routine Fire();
    void EndBurst();
    bool IsBurstAnswered();
    void OnBurstAnswered(const proto::GS_GUILD_USE_BULLET_POINT_ACK* answer, const IPACKET_ERROR* error);
    void OnConnection();
    void ForgetBurst();

    GiftBurst m_burst;  // shown until the server has answered
    RoutineHandle m_firing;
    bool m_isFiring = false;
};

}  // namespace game
