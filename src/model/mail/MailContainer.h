// The player's mailbox. Mails arrive in pages of a category, the newest first. The oldest mail that has arrived marks
// where the next page begins.
#pragma once
#include <map>

#include "core/objects/TDefaultObjContainer.h"
#include "events/GameEvent.h"
#include "model/mail/MailObj.h"

namespace game {

struct DATA_BASE_INFO_MAIL {
    static constexpr std::string_view ID = GameEvent::ID::DATA_BASE_INFO_MAIL;
    void Add(std::uint64_t mailID, bool removed) { updatedMailDic[mailID] = removed; }

    HashMap<std::uint64_t, bool> updatedMailDic;  // true: removed
    int prevCount = 0, curCount = 0;              // number of all mails; curCount is only set when some arrived
};

class MailContainer final : public TDatabaseContainer<MailContainer, MailObj, DATA_BASE_INFO_MAIL> {
public:
    static std::uint64_t ExportObjID(const proto::INFO_MAIL& record);

    std::vector<Ptr<const MailObj>> GetCategoryList(EnumMailCategory category) const;  // mails that are still shown
    Ptr<const MailObj> FindMailObjByReferenceID(std::uint64_t referenceID) const;
    void RemoveMail(std::uint64_t mailID);  // also removes its detail and its new mark
    void ChangeLockState(std::uint64_t mailID, bool isLock);
    void SetInviteFlag(std::uint64_t mailID);
    void SetTranslation(std::uint64_t mailID, std::string_view text, std::string_view language);
    void ForgetPages();  // all mails are then loaded anew; until they come, the known ones stay

    // Where the next page of a category begins: its lowest mail id, 0 before the first page.
    std::uint64_t GetLastReqMailID(EnumMailCategory category) const;
    void MailDataReqAdd(EnumMailCategory category, std::uint64_t mailID);
    void MailDataReqDelete(std::uint64_t mailID);
    void UpdateLastReqMailID(EnumMailCategory category);

    // Mails that the player hasn't seen, including those of pages that haven't been loaded yet.
    void AddMailNewFlag(std::int64_t mailID, EnumMailCategory category);
    void RemoveMailNewFlag(std::int64_t mailID) { m_newMarks.erase(mailID); }
    int GetMailNewFlagAllCount() const;  // without mails that have expired, which the player can't open
    int GetMailNewFlagCount(EnumMailCategory category) const;
    // To be called after a page that began below the mail `pivot` (0: with the newest). Mails that the page should have
    // but lacks are gone from the server. Removes their new marks, and the mails themselves if they were known before
    // the last login.
    struct Gone {
        bool marks = false, mails = false;  // whether there were any
    };
    Gone RemoveGone(EnumMailCategory category, std::uint64_t pivot, bool isEmpty);

private:
    std::optional<DATA_BASE_INFO_MAIL> CreateDispatchEvent() override;
    void OnPostProcessData(eObjContainerProcess result, const std::uint64_t& id, const Ptr<MailObj>& mail,
                           DATA_BASE_INFO_MAIL* event) override;
    bool IsListed(std::int64_t mailID) const;  // or not loaded yet

    std::map<EnumMailCategory, std::uint64_t> m_lastReqMailIDs;
    std::map<std::int64_t, EnumMailCategory> m_newMarks;
};

}  // namespace game
