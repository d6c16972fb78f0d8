#pragma once

#include "devtools/wander/OldNews.h"
#include "devtools/wander/Temper.h"

class Operation;
class TeamChanges;
struct SimulatedAnswer;

/// All that happens to the wanderer's game from outside: server, store and adverts misbehave, time passes and
/// jumps, gifts arrive, and the game is ended.
class World : public Counted {
public:
    World(Walk& walk, const Temper& temper);
    ~World();

    /// As often as the temper says, something happens.
    void Step();
    /// Nothing goes wrong any more.
    void Calm();
    /// Something of which an open window may have to take notice. Returns what it was.
    std::string LetSomethingHappen();
    /// The player joins an event, if any can be joined. Returns what was done.
    std::string JoinEvent();
    /// The player turns something on or off in the settings. Returns what was done.
    std::string TurnSwitch();
    /// The player, whose game has ended, has two. On a new one they go on with the same account, or as a
    /// guest.
    void ChangeDevice(bool isGuest);

private:
    struct Happening {
        int weight;
        void (World::*happen)();
    };
    void OneOf(std::initializer_list<Happening> happenings);

    void OnLaunched();
    void OnAsked(const Operation& operation);

    // --- Mishaps ---
    void SpoilAnswer();
    void SpoilAnswerTo(const std::string& action);
    SimulatedAnswer AnswerTo(const std::string& question);
    void HangAdvert();
    void SwitchConnection();
    void BreakPushLink();
    void BeginTrouble();
    void FillDisk();
    void ProtectFolder();
    void CloseDisk();
    void ExcuseDisk();
    void MakeRoom();
    void SetClockWrong();
    void TurnScreen();
    void PlayElsewhere();
    void AskForUpdate();
    void SpeakUp();

    // --- Time ---
    void Jump();
    void Leave();
    void LeaveForGood();
    void Linger();

    // --- Gifts ---
    static void LetGiftTravel();
    void GiveCoins();
    void PushCoins();
    void GiveItems();
    void BeginOffer();
    void NearFinish();

    // --- Other players ---
    void MeetTeammates();
    void BeRecruited();
    void BeTreatedBy(TeamChanges& team);

    // --- Accounts ---
    void SignIn();
    void DeleteAccount();

    // --- Ends ---
    void QuitAndStart();
    void KillSoon();
    void StartInMaintenance();
    void RefuseAll();
    void BuyAtTheLastMoment();
    void SwitchDevice();
    void Reinstall();

    void SetOnline(bool online);
    void ExcuseServer();
    void ExcusePage();

    Walk& _walk;
    Dice& _dice;
    const Temper _temper;
    const Keep<OldNews> _oldNews = Make<OldNews>(_walk);
    bool _isCalm = false;
    bool _isOnline = true;
    bool _isOnTablet = false;
    bool _mayHavePrizeUnheard = false;
    std::string _versionOfEvents;    ///< that the server's next event needs
    bool _hasDeletedAccount = false; ///< on any device: the others still name it
    std::int64_t _jumpedBackFrom = 0;
    std::optional<double> _patienceEnds; ///< with an advert that never closes
    double _troubleEnds = 0;             ///< that every request is in
    double _maintenanceEnds = 0;         ///< of the server, which lets nobody in; over all starts
    std::optional<double> _diskIsFullUntil;
    bool _isCovered = false; ///< by something that takes the whole screen, so that the game is paused
};
