#pragma once

#include "devtools/wander/watches/Watch.h"
#include "engine/data/Json.h"
#include "net/records/ServerItems.h"

#include <map>
#include <set>

class IServiceProvider;
class Operation;
struct BaseResponse;

/// Every purchase since the first tap must be given, and only once, in the game that goes on: also on another
/// device, after a new installation and under another account. It may be lost only with a game
/// - whose account the player has deleted,
/// - that the player didn't want back,
/// - that the server can't offer to a new installation, as it has never heard of the device's advertising id.
///
/// The watch compares each charge with what the profile has really gained. What has come is noted in the
/// saved game itself. When that is lost with a disk, or gives way to another device's, the goods are due
/// again.
class PurchaseWatch : public Watch {
public:
    explicit PurchaseWatch(Walk& walk);

    void AfterStep() override;
    void AtRest() override;
    void AtEnd() override;

private:
    struct Charge {
        std::string product, transaction;
        Json context;                    ///< what it is for
        std::string owner;               ///< whose game has it, or is to get it
        std::string install;             ///< on which that is so
        int season = 0;                  ///< of the pass, when it came
        bool hasCome = false;            ///< there
        bool isLeftThere = false;        ///< the server couldn't say so when that game was refused
        bool isToldNow = true;           ///< the present run has heard of it
        bool isClosed = false;           ///< in that run
        Ref<IServiceProvider> refusedTo; ///< the load that has heard that it is another player's
        bool isForgone = false;          ///< by the player, with the game that has it
    };

    static bool IsOpen(const Charge& charge);
    Charge* Find(const std::string& transaction);
    Charge* LastCreditedFor(const std::string& product);

    void OnCharged(const std::string& product, const std::string& transaction);
    void OnLogLine(const LogLine& line);
    void OnAnswered(const Operation& operation, const BaseResponse& answer);
    void CountIfGained(Charge& charge, const std::vector<ItemCount>& goods, const char* parcel);
    void CloseBooks(Charge& charge);
    /// Deleted, with all that it has and is owed.
    void ForgoAccount();
    /// The player didn't want it back.
    void ForgoEarlierGame();
    bool IsInAnotherGame(const Charge& charge) const;
    bool IsBroughtAlong(const Charge& charge) const;
    void OnRefused();
    void Fail(const Charge& charge, const std::string& fault);

    std::vector<Charge> _charges;           ///< since the first tap
    std::map<std::string, Json> _started;   ///< what each product was last asked for
    std::map<std::string, Json> _announced; ///< the same, or given anew; on either device
    Json _pressed;                          ///< the position that the player is about to buy
    std::set<std::string> _ended;           ///< products whose last purchase was given up, or given
    ServerItems _before;                    ///< the operation under way
    std::string _account;                   ///< the present one
    std::set<std::string> _wiped;           ///< those whose installation gave way to a new one
    bool _hasHeardOfOtherGame = false;      ///< that the player may refuse
    Ref<IServiceProvider> _gateway;         ///< each load makes a new one
    std::optional<double> _connectedSince, _settledSince; ///< that this game goes on; in the walk's seconds
};
