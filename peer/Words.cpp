#include "Words.h"

#include <algorithm>
#include <iterator>

#include "core/Enums.h"

namespace peer {

static constexpr struct {
    std::string_view english, german;
} kWords[] = {
    // Goods.h
    {"A chest of gold", "Eine Truhe Gold"},
    {"A cart of gold", "Ein Karren Gold"},
    {"Gold for gems", "Gold für Edelsteine"},
    {"A month's gold at once", "Das Gold eines Monats auf einmal"},
    {"A pouch of gems", "Ein Beutel Edelsteine"},
    {"A bag of gems", "Ein Sack Edelsteine"},
    {"Supplies for a week", "Vorräte für eine Woche"},
    {"A second plane", "Ein zweites Flugzeug"},
    {"A second builder", "Ein zweiter Bauarbeiter"},
    {"Ten shards of Dane;They bring him to you, raise his grade, or become shards of a hero",
     "Zehn Splitter von Dane;Sie bringen ihn zu dir, heben seine Klasse oder werden zu Heldensplittern"},
    {"For headquarters of level 3", "Für Hauptquartiere der Stufe 3"},
    {"Crates, today only", "Kisten, nur heute"},
    {"Oil, today only", "Öl, nur heute"},
    {"The last chests", "Die letzten Truhen"},
    {"Crates of the week", "Kisten der Woche"},
    {"Oil of the week", "Öl der Woche"},
    {"A dollar's worth of oil", "Öl für einen Dollar"},
    {"A dollar's worth of crates", "Kisten für einen Dollar"},
    {"A case of medals", "Ein Koffer Medaillen"},
    {"Elite Pass", "Elitepass"},
    {"Elite Pass Plus", "Elitepass Plus"},
    {"The marching pass", "Der Marschpass"},
    {"The newcomer's pass", "Der Neulingspass"},
    {"The pass for all levels", "Der Pass für alle Stufen"},
    {"The wheel", "Das Glücksrad"},
    {"Five shots at the wheel", "Fünf Schüsse aufs Glücksrad"},
    {"A tier of the season", "Ein Rang der Saison"},
    {"A try at the festival", "Ein Versuch beim Gildenfest"},
    {"What the guild's mine brings", "Was die Mine der Gilde bringt"},
    {"Points for the challenge", "Punkte für die Herausforderung"},
    {"All rewards of a rank", "Alle Belohnungen eines Rangs"},
    // ShopSite.cpp
    {"gold", "Gold"},
    {"gems", "Edelsteine"},
    {"Supplies and helpers", "Vorräte und Helfer"},
    {"For a month", "Für einen Monat"},
    {"Heroes", "Helden"},
    {"Treasury", "Schatzkammer"},
    {"Gems", "Edelsteine"},
    {"News", "Neues"},
    {"How to buy", "Wie man kauft"},
    {"Levels", "Stufen"},
    // GuildBoard.cpp
    {"A new guild! The land near your base is ours now, with our headquarters and a gem mine, and all guilds have a "
     "festival.",
     "Eine neue Gilde! Das Land bei deiner Basis ist jetzt unseres, mit unserem Hauptquartier und einer Edelsteinmine, "
     "und alle Gilden feiern ein Fest."},
    {"Be kind, and come by each day. Who asks to join us is an officer at once.",
     "Seid nett und schaut jeden Tag vorbei. Wer selbst zu uns kommt, ist sofort Offizier."},
    {"Be kind", "Seid nett"},
    // ChatPartner.cpp
    {"Group", "Gruppe"},
    {"Hello, neighbour! Leave my iron alone, and we'll get along.",
     "Hallo, Nachbar! Lass mein Eisen in Ruhe, dann kommen wir gut miteinander aus."},
    {"I'm busy with my walls. Are yours as high?", "Ich baue gerade an meinen Mauern. Sind deine auch so hoch?"},
    {"Peace? Then keep your soldiers at home. I count what you take.",
     "Frieden? Dann lass deine Soldaten zu Hause. Ich zähle mit, was du dir nimmst."},
    {"You still have my iron. Talk is cheap.", "Du hast immer noch mein Eisen. Reden kostet nichts."},
    {"Too late for words: my soldiers are on their way.",
     "Für Worte ist es zu spät: Meine Soldaten sind schon unterwegs."},
    {"Tell that to my soldiers. They are with you soon.", "Sag das meinen Soldaten. Sie sind bald bei dir."},
    {"We're even now. Stay away from my base, and I stay away from yours.",
     "Jetzt sind wir quitt. Bleib weg von meiner Basis, dann bleibe ich weg von deiner."},
    {"Let's leave it at that, shall we?", "Lassen wir es dabei, ja?"},
    {"How nice to hear from you! Is your farm growing?", "Wie schön, von dir zu hören! Wächst dein Bauernhof?"},
    {"I'm off to hunt bears. They are the easiest ones.", "Ich gehe gerade Bären jagen. Die sind am leichtesten."},
    {"You have plundered Nora? She doesn't forget such things. Look after your walls!",
     "Du hast Nora geplündert? So etwas vergisst sie nicht. Pass auf deine Mauern auf!"},
    {"Keep some soldiers at home. You never know with Nora.",
     "Lass ein paar Soldaten zu Hause. Bei Nora weiß man nie."},
    {"Nora marches to you? Call your squads home, they defend you!",
     "Nora marschiert zu dir? Ruf deine Trupps nach Hause, sie verteidigen dich!"},
    {"A shield stops Nora, if you have one.", "Ein Schild hält Nora auf, wenn du einen hast."},
    {"So Nora was at your base! She'll be calm for a day now.",
     "Nora war also bei deiner Basis! Jetzt gibt sie einen Tag lang Ruhe."},
    {"I hope your soldiers have recovered from Nora.", "Hoffentlich haben sich deine Soldaten von Nora erholt."},
    {"Good to hear from you!", "Schön, von dir zu hören!"},
    {"I'm in the middle of something. Let's talk later!", "Ich stecke gerade mitten in etwas. Reden wir später!"},
    // GuildFair.cpp
    {"a crate of barrels", "eine Kiste voller Fässer"},
    // GameAnswers.cpp
    {"Thank you for inviting me, but I have other plans.", "Danke für die Einladung, aber ich habe andere Pläne."},
    {"Thank you, but I am in your guild already.", "Danke, aber ich bin schon in deiner Gilde."},
    {"Thank you for inviting me. I have joined your guild.",
     "Danke für die Einladung. Ich bin deiner Gilde beigetreten."},
    {"Your server welcomes you, commander", "Dein Server heißt dich willkommen, Kommandant"},
    // PhonePlugins.cpp
    {"Log in", "Anmelden"},
    {"Nobody plays without a login. Log in as before, and you have your commander back: a guest here is always the "
     "same, until he links his account.",
     "Ohne Anmeldung spielt niemand. Melde dich an wie zuvor, und du hast deinen Kommandanten zurück: Ein Gast ist "
     "hier immer derselbe, bis er sein Konto verbindet."},
    {"How do you want to play?", "Wie möchtest du spielen?"},
    {"Guest", "Als Gast"},
    {"Cancel", "Abbrechen"},
    {"Your account", "Dein Konto"},
    {"Done. From now on you log in with Google, and find your commander there.",
     "Fertig. Von nun an meldest du dich mit Google an und findest dort deinen Kommandanten."},
    {"That didn't work. You still play as a guest.", "Das hat nicht geklappt. Du spielst weiter als Gast."},
    {"You play as a guest. Link your account with Google, and you find your commander on any phone. Or log out and "
     "play as somebody else: a guest who logs in again has him back.",
     "Du spielst als Gast. Verbinde dein Konto mit Google, und du findest deinen Kommandanten auf jedem Telefon. Oder "
     "melde dich ab und spiele als jemand anderes: Ein Gast, der sich wieder anmeldet, hat ihn zurück."},
    {"Link it with Google", "Mit Google verbinden"},
    {"You log in with Google. You can log out and play as somebody else: log in with Google again, and you have your "
     "commander back.",
     "Du meldest dich mit Google an. Du kannst dich abmelden und als jemand anderes spielen: Melde dich wieder mit "
     "Google an, und du hast deinen Kommandanten zurück."},
    {"Log out", "Abmelden"},
    {"Stay", "Bleiben"},
    {"Close", "Schließen"},
    {"Touch what you like in the shop, and pay. Nobody takes your money here. Gold and gems come at once, all else by "
     "mail.",
     "Berühre im Laden, was dir gefällt, und bezahle. Niemand nimmt hier dein Geld. Gold und Edelsteine kommen sofort, "
     "alles andere mit der Post."},
    {"How likely each thing is", "Wie wahrscheinlich alles ist"},
    {"The rules of the shop", "Die Regeln des Ladens"},
    {"What you buy is yours for good, and can't be given back. Bought goods stay in your mail for a month.",
     "Was du kaufst, gehört dir für immer und kann nicht zurückgegeben werden. Gekauftes bleibt einen Monat "
     "in deiner Post."},
    {"The community", "Die Community"},
    {"Here the players meet in the game itself: write to them in its chat, or join a guild.",
     "Hier treffen sich die Spieler im Spiel selbst: Schreib ihnen im Chat, oder tritt einer Gilde bei."},
    {"The game's page", "Die Seite des Spiels"},
    {"You know the game already. The handbook in its settings explains what there is to do.",
     "Du kennst das Spiel schon. Das Handbuch in seinen Einstellungen erklärt, was es zu tun gibt."},
    {"A page of the web", "Eine Webseite"},
    {"Nobody has written it yet.", "Noch hat sie niemand geschrieben."},
    {"Customer service", "Kundendienst"},
    {"Nobody works here. All goes well, it seems.", "Hier arbeitet niemand. Es läuft wohl alles gut."},
    {"Your achievements", "Deine Erfolge"},
    {"Google has none of this game. Its own tasks have rewards for you.",
     "Google hat keine aus diesem Spiel. Seine eigenen Aufgaben bringen dir Belohnungen."},
    {"Pictures", "Bilder"},
    {"Which one shall the game have?", "Welches soll das Spiel bekommen?"},
    {"None", "Keins"},
    {"Your phone asks", "Dein Telefon fragt"},
    {"May the game use the camera?", "Darf das Spiel die Kamera benutzen?"},
    {"May the game hear you?", "Darf das Spiel dich hören?"},
    {"May the game see and keep pictures?", "Darf das Spiel Bilder sehen und speichern?"},
    {"Settings of the game", "Einstellungen des Spiels"},
    {"Allow", "Erlauben"},
    {"Refuse", "Ablehnen"},
    {"Pay", "Bezahlen"},
    {"Store", "Laden"},
    {"Advert", "Werbung"},
    {"Buy more boats.", "Kauf mehr Boote."},
    {"Learn the trumpet. Your neighbours have moved already.", "Lern Trompete. Deine Nachbarn sind schon umgezogen."},
    {"Soup: now also warm.", "Suppe: jetzt auch warm."},
    {"You have plundered me too often. I come for my iron, with big carts: in five minutes!",
     "Du hast mich zu oft geplündert. Ich hole mir mein Eisen, mit großen Karren: in fünf Minuten!"},
    {"Well fought, neighbour. But that was my iron. Don't make a habit of it!",
     "Gut gekämpft, Nachbar. Aber das war mein Eisen. Lass das nicht zur Gewohnheit werden!"},
    {"Somebody marches to your base. My soldiers help you there.",
     "Jemand marschiert zu deiner Basis. Meine Soldaten helfen dir dort."},
    {"I wait ten minutes at most, and start as soon as you are here.",
     "Ich warte höchstens zehn Minuten und breche auf, sobald du da bist."},
    {"Write to me!", "Schreib mir!"},
    {"I can cook", "Ich kann kochen"},
    {"Watch", "Ansehen"},
    {"Nothing is left to luck here. Each draw brings two shards of Dane, or of a hero once he needs no more. The "
     "first, "
     "fourth, seventh and tenth of a row bring training notes, too, the others a shard of a hero. A golden draw brings "
     "three times as much. Who draws ten times gets a ticket back. At the wheel all prizes come equally often.",
     "Hier bleibt nichts dem Glück überlassen. Jede Ziehung bringt zwei Splitter von Dane, oder Heldensplitter, "
     "sobald er keine mehr braucht. Die erste, vierte, siebte und zehnte einer Reihe bringen dazu Trainingsnotizen, "
     "die anderen einen Heldensplitter. Eine goldene Ziehung bringt dreimal so viel. Wer zehnmal zieht, bekommt ein "
     "Ticket zurück. Am Glücksrad kommen alle Preise gleich oft."},
    {"Buy \"{0}\" for {1}? This store takes no real money.",
     "„{0}“ für {1} kaufen? Dieser Laden nimmt kein echtes Geld."},
};

std::string InLanguage(int language, std::string_view english) {
    if (language != static_cast<int>(game::eLANGUAGE_CODE::GER)) return std::string(english);
    const auto* const known = std::ranges::find(kWords, english, [](const auto& word) { return word.english; });
    return std::string(known == std::end(kWords) ? english : known->german);
}

}  // namespace peer
