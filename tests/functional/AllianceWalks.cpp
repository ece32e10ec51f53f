#include "CommonUI/Dialogs/SimpleDialog.h"
#include "Game/Alliance/AllianceActivity.h"
#include "Game/Home/HomeActivity.h"
#include "Walk.h"

using namespace Client;

WALK(Alliance, IsFoundedAndLeft, "--seasoned", "1", "--invented", "1")
{
    Reach<HomeActivity>();
    Game->Touch("Menu.Alliance");
    Reach<AllianceActivity>();
    Game->Touch("Alliance.Wanted");
    Type("ow");
    Game->Touch("Alliance.Search");
    SavePicture("Found");

    Game->Touch("Alliance.Wanted");
    Type("ls at noon");
    Game->Touch("Alliance.Search");
    SavePicture("Nobody");

    Game->Touch("Alliance.CreateTab");
    Game->Touch("Alliance.Name");
    Type("Soup & Swords");
    Game->Touch("Alliance.Description");
    Type("First the horde, then the soup. Bring your own spoon. Nobody has to wash up alone.");
    SavePicture("Founding");
    // Whoever is refused can go on.
    TellServer("reject CreateAllianceRequest");
    Game->Touch("Alliance.Save");
    SavePicture("Refused");
    TellServer("reject");
    Game->Touch("Alliance.Save");
    Reach<SimpleDialog>();
    Game->Touch("SimpleDialog.Answer");
    Reach<AllianceActivity>();

    TellServer("join");
    TellServer("say Welcome! The soup is on the left, the swords are on the right.");
    Game->Touch("Alliance.Say");
    Type("Are there always so <b>many</b> of them?");
    Game->Touch("Alliance.Send");
    SavePicture("Chat");
    Game->Touch("Alliance.Toggle");
    SavePicture("Members");

    TellServer("hunt 400");
    Game->Touch("Alliance.Toggle");
    SavePicture("No horde");
    Game->Touch("Alliance.Toggle");

    Game->Touch("Alliance.Leave");
    Reach<SimpleDialog>();
    Game->TouchOne("SimpleDialog.Answer", 1);
    Reach<AllianceActivity>();
    Game->Touch("Alliance.SearchTab");
    SavePicture("Alone again");
}

WALK(Alliance, IsFoundAgainAfterALostLink, "--seasoned", "1", "--invented", "1")
{
    Reach<HomeActivity>();
    Game->Touch("Menu.Alliance");
    Reach<AllianceActivity>();
    Game->Touch("Alliance.CreateTab");
    Game->Touch("Alliance.Name");
    Type("Soup & Swords");
    Game->Touch("Alliance.Description");
    Type("Bring your own spoon.");
    // The server does it, and its answer is lost.
    TellServer("deaf 1");
    Game->Touch("Alliance.Save");
    LoseLink();
    Reach<HomeActivity>();
    TellServer("say You are back!");
    Game->Touch("Menu.Alliance");
    Reach<AllianceActivity>();
    SavePicture("Back");
}
