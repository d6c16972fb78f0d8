#pragma once

#include "devtools/wander/ExcusedRefusals.h"
#include "devtools/wander/RunSettings.h"

class Operation;
class TeamChanges;
struct SimulatedAnswer;

/// Simulates what happens to the game from outside during a run of random taps, such as a failing server, a
/// gift or a full disk.
class World : public Counted {
public:
    World(Walk& walk, const RunSettings& temper);
    ~World();

    /// Sometimes makes something happen, such as a mishap or a gift.
    void Step();
    /// Ends mishaps such as a lost connection or a full disk, and lets no new ones begin.
    void Calm();
    /// Does something that an open window may have to show, such as a gift of coins, and returns a
    /// description of it.
    std::string LetSomethingHappen();
    /// Lets the player join a running event, and returns a description of it; "" if that doesn't succeed.
    std::string JoinEvent();
    /// Changes one of the player's settings, and returns a description of the change.
    std::string TurnSwitch();
    /// Lets the player go on with their other device. If that is new, it is signed in to the same account, or
    /// to none if `isGuest` is true. The game must have ended.
    void ChangeDevice(bool isGuest);
    /// Sets the clocks of the device and the server ahead, or back if `seconds` is negative.
    void JumpBy(std::int64_t seconds);
    /// True if the clocks have already shown this time, and were then set back to before it.
    bool HasJumpedBackOver(std::int64_t time) const;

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

    // --- Restarts, and other devices ---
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
    const RunSettings _temper;
    const Keep<ExcusedRefusals> _oldNews = Make<ExcusedRefusals>(_walk);
    bool _isCalm = false;
    bool _isOnline = true;
    bool _isOnTablet = false;
    bool _mayHavePrizeUnheard = false;
    std::string _versionOfEvents; ///< version of the game that an announced event needs; "" if there is none
    /// True once the player has asked on any device to delete the account.
    bool _hasDeletedAccount = false;
    std::int64_t _jumpedBackFrom = 0;
    /// Time at which the player gives up waiting for an advert and ends the game.
    std::optional<double> _patienceEnds;
    double _troubleEnds = 0;     ///< time at which the present trouble with requests ends
    double _maintenanceEnds = 0; ///< planned end of the server's maintenance, which goes on after a restart
    std::optional<double> _diskIsFullUntil;
    /// True if the next `Step` must put the game into the background.
    bool _isCovered = false;
};
