// The player's mail box. Lists the mails of a category, and shows the chosen mail with all that the player can do with
// it. In select mode he deletes or opens many mails at once. MailKinds.h tells how each kind of mail is treated.
#pragma once
#include "ui/controls/Controls.h"
#include "ui/controls/KeptUIEffect.h"
#include "ui/mail/MailKinds.h"
#include "ui/mail/ReportViews.h"
#include "ui/main/GUI_WindowTitleMenuBar.h"
#include "ui/sheets/UISheet.h"
#include "ui/shop/FlipClock.h"
#include "ui/shop/PurchaseButton.h"
#include "ui/slots/GUI_HeroSlot.h"
#include "ui/slots/GUI_ItemSlotWrapper.h"

namespace game {
struct UI_GUILD_CELEBRATE_POPUP;
struct UI_MAIL_STATE_CHANGE;
namespace proto {
struct GS_GUILD_BASE_INFO_ACK;
struct GS_MAIL_INFO_ACK;
}  // namespace proto

class GUI_MailBoxWindow final : public WindowDisplay, public IUseWindowTitleMenuBar {
public:
    enum class UICategory { NOTICE, ALARM, REPORT, MESSAGE, END };
    struct PARAM {
        UICategory eCategory = UICategory::NOTICE;  // END counts as NOTICE
        bool useAutoCategory = false;               // opens the first category with an unread mail instead
    };
    struct ItemData {
        std::uint64_t id = 0;
        EnumMail type{};
        std::string title, subTitle, level, received, expires;
        bool isRead = false, isLocked = false, hasReward = false, endsSoon = false;
        bool isShown = false, hasBox = false, isTicked = false;
        bool operator==(const ItemData&) const = default;
    };
    class Block : public UISheetBlock<ItemData> {
    public:
        Bound<Label> lblMainTitle{"lblMainTitle"}, lblSubTitle{"lblSubTitle"}, lblLevel{"lblLevel"};
        Bound<Label> lblTimeReceived{"lblTimeReceived"}, lblTimeExpired{"lblTimeExpired"};
        Bound<Sprite> sprMailIcon{"sprMailIcon"};
        Bound<SceneObject> sprItemMark{"sprItemMark"}, sprLockMark{"sprLockMark"}, goShopFx{"goShopFx"};
        Bound<SceneObject> goNewMark{"goNewMark"}, goSelected{"goSelected"};
        Bound<Button> btnCheckBox{"btnCheckBox"};
        Bound<SceneObject> sprCheckMark{"btnCheckBox/sprCheckMark"};

    protected:
        void OnInitialized() override { NotifyOnClick(btnCheckBox); }
        void OnUpdatedBlock(const ItemData& mail) override;
    };
    struct Gap {};  // an empty row after the last mail, which the bar of the select mode would cover
    class GapBlock : public UISheetBlock<Gap> {
    public:
        static constexpr const char* OBJECTID = "sheetblock_Gap";

    protected:
        void OnUpdatedBlock(const Gap&) override {}
    };
    struct Reward {
        ObjID reward;
        std::optional<ShownHero> prisoner;
        bool isTaken = false;
    };
    class RewardBlock : public UISheetBlock<Reward> {
    public:
        static constexpr const char* OBJECTID = "sheet_rewardblock";
        BoundGroup<ItemSlot> itemSlot{"itemSlot"};
        BoundGroup<HeroSlot> heroSlot{"heroSlot"};

    protected:
        void OnUpdatedBlock(const Reward& reward) override;
    };
    struct TabMark {  // shows the number of unread mails
        Bound<SceneObject> mark{""};
        Bound<Label> lblCount{"lblCount"};
    };
    struct Head {  // shown for every kind of mail
        Bound<Sprite> spr_Icon{"spr_Icon"}, spr_Title{"spr_Title"}, spr_Lock{"btn_Lock/spr_Lock"};
        Bound<Sprite> spr_Picture{"spr_Picture"}, spr_PictureBG{"spr_PictureBG"};  // a guild's flag, or a hero to come
        Bound<CustomPortrait> customPortrait{"customPortrait"};
        Bound<SceneObject> go_iconRoot_event{"go_iconRoot_event"};  // replaces the portrait in mails about events
        Bound<Label> lbl_Title{"lbl_Title"}, lbl_Contents{"lbl_Contents"}, lbl_Extra{"lbl_Extra"};
        Bound<UIButtonEx> btn_Lock{"btn_Lock"}, btn_Delete{"btn_Delete"}, btn_Share{"btn_Share"};
        Bound<UIButtonEx> btn_Translation{"btn_Translation"};
    };
    struct RankingSlot {
        Bound<SceneObject> go_rankerRoot{"go_rankerRoot"};
        Bound<Sprite> spr_rankerIcon{"go_rankerRoot/spr_rankerIcon"};
        Bound<CustomPortrait> customPortrait{"go_rankerRoot/customPortrait"};
        Bound<GUI_RankSlotWrapper> wrapper_Rank{"go_rankerRoot/wrapper_Rank"};
        Bound<Label> lbl_rankerLV{"go_rankerRoot/lbl_rankerLV"}, lbl_rankerTitle{"go_rankerRoot/lbl_rankerTitle"};
        Bound<Label> lbl_rankerScore{"go_rankerRoot/lbl_rankerScore"};
        Bound<Label> lbl_emptyRanker{"lbl_emptyRanker"};  // shown if nobody holds this place
    };
    struct OfferedReward {
        ObjID reward;
        bool glows = false;
    };
    class OfferBlock : public UISheetBlock<OfferedReward> {
    public:
        static constexpr const char* OBJECTID = "sheet_rewardblock";
        Bound<Sprite> Spr_ItemImage{"Spr_ItemImage"};
        Bound<Label> lbl_ItemName{"lbl_ItemName"}, lbl_ItemCount{"lbl_ItemCount"};
        Bound<Button> btn_reward{"btn_reward"};
        KeptUIEffect fxdm1{"go_fxdm1"}, fxdm2{"go_fxdm2"};

    protected:
        void OnInitialized() override { m_interactionButtons = {btn_reward}; }
        void OnUpdatedBlock(const OfferedReward& row) override;
    };
    struct Offer {
        Bound<SceneObject> m_goPackageLoading{"m_goPackageLoading"}, m_goMailShopPage{"m_goMailShopPage"};
        Bound<TextureWidget> tex_MainPackageTexture{"m_goMailShopPage/tex_MainPackageTexture"};
        Bound<SceneObject> go_Group_Loading{"m_goMailShopPage/go_Group_Loading"};  // shown while the picture loads
        Bound<UISheet> shopMailSheet{"m_goMailShopPage/shopMailSheet"};
        Bound<UIButtonEx> btn_Detail{"m_goMailShopPage/btn_Detail"};
        Bound<FlipClock> clock{"m_goMailShopPage/clock"};
        Bound<PurchaseButton> btn_Purchase{"m_goMailShopPage/btn_Purchase"};
        Bound<SceneObject> go_ItemPurchased{"m_goMailShopPage/go_ItemPurchased"};
        KeptUIEffect pictureEffect{"m_goMailShopPage/go_fxRoot_MainTexture"};
        KeptUIEffect buttonEffect{"m_goMailShopPage/go_fxRoot_PurchaseBtn"};
    };
    static constexpr int kTabs = 4, kRankers = 10;

    Tabs tabs{"m_btnCategories", nullptr, kTabs, "m_rdoCategories"};
    BoundGroups<TabMark> m_goNudgeCategories{"m_goNudgeCategories", kTabs};
    Bound<UISheet> sheetMailList{"sheetMailList"}, sheetMailRewardList{"sheetMailRewardList"};
    Bound<Label> lbl_sheetRewardTitle{"lbl_sheetRewardTitle"}, lbl_sheetMailRewardInfo{"lbl_sheetMailRewardInfo"};

    BoundGroup<Head> head{"head"};
    BoundGroup<BattleReportView> battle{"obj_battleInfoRoot"};
    BoundGroup<ReportTargetView> target{"obj_scoutInfoRoot"};
    BoundGroup<Offer> offer{"obj_mailShopRoot"};
    BoundGroups<RankingSlot> rankSlots{"obj_rankRewardRoot/rankSlots", kRankers};
    BoundGroup<ItemSlot> slot_Superlative{"slot_Superlative"};

    Bound<UIButtonEx> btnReceiveItems{"btnReceiveItems"}, btnShowDetail{"btnShowDetail"}, btnReplay{"btnReplay"};
    Bound<UIButtonEx> btnGuildJoin{"btnGuildJoin"}, btnGuildInfo{"btnGuildInfo"}, btn_moveShop{"btn_moveShop"};
    Bound<UIButtonEx> btnBlock{"btnBlock"}, btnAnswer{"btnAnswer"}, btn_topWriteMode{"btn_topWriteMode"};
    Bound<Label> lbl_detailBtn{"btnShowDetail/lbl_detailBtn"}, btnBlockLabel{"btnBlock/btnBlockLabel"};
    Bound<Label> lblGuildInfo{"btnGuildInfo/lblGuildInfo"};

    Bound<UIButtonEx> btn_topSelectMode{"btn_topSelectMode"};
    Bound<SceneObject> go_bottomSelectMode{"go_bottomSelectMode"};
    Bound<UIButtonEx> btn_allSelect{"go_bottomSelectMode/btn_allSelect"};
    Bound<SceneObject> spr_allSelectCheck{"go_bottomSelectMode/btn_allSelect/spr_allSelectCheck"};
    Bound<UIButtonEx> btn_selectDelete{"go_bottomSelectMode/btn_selectDelete"};
    Bound<UIButtonEx> btn_selectReceive{"go_bottomSelectMode/btn_selectReceive"};
    Bound<UIButtonEx> btn_selectModeExit{"go_bottomSelectMode/btn_selectModeExit"};

    std::string MainTitle() const override;
    bool HasReplay() const;                   // of the battle in the chosen mail
    Ptr<const MailDetailObj> Detail() const;  // of the chosen mail; null: it has none

protected:
    void OnBuilt() override;
    void OnOpened(const Param& param) override;
    void OnClosed(bool forced) override;

private:
    using Mail = Ptr<const MailObj>;
    EnumMailCategory Category() const;
    Mail Chosen() const;  // null: no mail is chosen
    std::vector<Mail> Mails() const;

    void ShowAll();
    void ShowList();
    void ShowMail();
    void ShowHead(const MailObj& mail);
    void ShowPicture(const MailObj& mail, const MailDetailObj* detail);
    void ShowView(const MailObj& mail, const MailDetailObj* detail);
    void ShowOffer();
    void ShowOfferTime();
    void ShowRewards(const MailObj& mail, const MailDetailObj* detail);
    void ShowBar(const MailObj& mail, const MailDetailObj* detail);

    void ChooseTab();
    void OnTab(int tab);
    void OnClickMail(const ItemData& mail) { Choose(mail.id), ShowAll(); }
    void Choose(std::uint64_t mailID);
    void AskForMails();
    void Read();  // tells the server that the chosen mail was read, and asks for its details
    void AskForPage();
    void AskForMore();
    void OnPage(const proto::GS_MAIL_INFO_ACK& page);
    void OnReceived();
    void OnLockChanged(const UI_MAIL_STATE_CHANGE& mail);
    void OnShared();
    void OnGuildJoined(const UI_GUILD_CELEBRATE_POPUP& guild);

    // Select mode
    bool IsTicked(const MailObj& mail) const;
    std::vector<Mail> Ticked() const;
    void OnTick(const ItemData& mail);
    void OnClickSelectMode();
    void OnClickAll();
    void Select(bool selectMode, bool all);
    void LeaveSelectMode() { Select(false, false); }
    void OnClickDeleteTicked();
    void OnClickReceiveTicked();

    // Actions on the chosen mail
    void AskForPageAfter(const MailObj& mail);
    void IfStill(std::uint64_t mail, void (GUI_MailBoxWindow::*act)());  // acts if this mail is still chosen
    void DeleteChosen();
    void Receive(std::vector<std::int64_t> mailIDs);
    void OnClickLock();
    void OnClickDelete();
    void OnClickHighlight();
    void OnClickReceive();
    void OnClickShare();
    void Share();
    void OnClickDetail();
    void OnClickReplay();
    void Replay();
    void OnClickJoin();
    void Join();
    void OnClickGuildInfo();
    void OnGuildInfo(const proto::GS_GUILD_BASE_INFO_ACK& answer);
    void OnClickPlace(bool ofAttacker);
    void OnClickDead(bool ofAttacker) { battle->ToggleDead(ofAttacker); }
    void OnClickShop();
    void OnClickOffered(const OfferedReward& row);
    void OnClickBlock();
    void OnClickWrite(bool answers);
    void OnClickTranslation();
    void Translate();
    void Copy();

    PARAM m_param;
    std::uint64_t m_chosen = 0;
    std::uint64_t m_askedFrom = 0;  // the oldest known mail when the last page was requested
    bool m_hasAll = false;          // the server has no older mails of this tab
    bool m_isTranslated = false;    // whether the translated text is shown
    bool m_selectMode = false, m_allSelect = false;
    std::set<std::uint64_t> m_otherwise;  // mails whose tick differs from m_allSelect
    std::set<std::int64_t> m_taking;      // mails whose rewards have been requested, until all answers are there
    ObjID m_askedGuild;
};

}  // namespace game
