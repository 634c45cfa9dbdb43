// How the mail box treats each kind of mail: the view and the buttons that it gets, and whether its rewards are listed.
//     const MailKind& kind = MailKindOf(mail->MailType);
#pragma once
#include "core/Enums.h"

namespace game {

enum class MailView { Text, Battle, Scout, Invalid, Guild, Package, Ranking, Booking, Highlight, SiegeWar };
enum class MailBar { None, Rewards, Package, Booking, Writer, Report, LostReport, Scout, Invitation, Event };

struct MailKind {
    EnumMail first, last;
    MailView view;
    MailBar bar;
    bool listsRewards;
};
const MailKind& MailKindOf(EnumMail type);

bool IsCustomMail(EnumMail type);      // written by a player
bool CanTranslateMail(EnumMail type);  // written by a player, or a guild's bookmark

}  // namespace game
