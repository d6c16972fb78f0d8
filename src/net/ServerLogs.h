#pragma once

#include "core/UpCall.h"
#include "engine/core/Counted.h"
#include "net/ServerLogsParams.h"

#include <string>
#include <vector>

/// Tells the server what happens in the game, for its statistics. An event is a short name with parameters;
/// it goes into the journal like any operation of the device, and waits there while the player is offline.
/// Events of a game that has no gateway are dropped.
class ServerLogs : public Counted {
public:
    using String = const std::string&;
    static constexpr const char *WIN_OPEN = "winOpen", *WIN_CLOSE = "winClose", *START_BUY = "startBuy",
                                *SAVES_LOGS_OCCUPIED_SPACE = "files_mem";

    /// SendLog("ad", Json::Map{{"stat", "rewarded"}})
    static void SendLog(String event, Json parameters = {});

    // --- Windows; their controller reports them ---

    static void OnWindowOpen(String className, const ServerLogsParams& params);
    static void OnWindowClose(const ServerLogsParams& params);
    /// Every request names it; "" before the first.
    static std::string GetLastWindow();
    /// Those that it was reported with; null before the first.
    static Json GetLastWindowParams();

    // --- Loading and connecting ---

    static void LoadGame();
    static void SavesLogsOccupiedSpace();
    static void LoadGameProgress(String step);
    static void StartLoadingProfile(String path);
    static void CantLoadProfile(String error);
    static void SocketConnect();
    /// A negative reason is none.
    static void SocketDisconnect(int reason);

    // --- Accounts and friends ---

    static void SocialConnect(String network);
    /// "accept", "term" or "policy".
    static void GDPRClick(String button);
    static void InviteSuccessFromLocation(String place);
    static void ShareSuccess();
    static void OnFriendsLoadError(String message);
    static void SendRatingsTab(String tab, const Json::List& params = {});
    /// Gives the parameters that it sent.
    static Json SendAttributionConversionData(String conversionJson, String attributionId);

    // --- The steps of a purchase ---

    static void StartBuy(int bankPosition);
    static void PaymentErrorFromAne(String reason, String lastOrderId);
    static void PaymentBefore(String productId, int bankPosition);
    static void PaymentGotAlreadyProvidedFromServer(String productId, int bankPosition);
    static void PaymentGotGoodAnswerFromServer(String productId, int bankPosition);
    static void PaymentGotBadAnswerFromServer(String productId, int bankPosition);
    static void PaymentGotGoodAnswerFromLocal(String productId);
    static void PaymentGotBadAnswerFromLocal(String productId);

    // --- How newcomers find their way. Call them always: they are sent only in the first three levels. ---

    /// The buttons of a window: its main one, and its cross.
    static constexpr const char *Continue = "cnt", *Close = "close";

    static void StartLevelClick(int level, String button);
    static void WinLevelClick(int level, String button);
    static void StarsClick(int level, String button);
    /// "tab_" with the tab's number, or Close.
    static void TasksClick(int level, String button);
    static void QuestClick(int level, int locationId, int questId);
    static void ZonesClick(int level);
    static void MenuSliderClick(int level, int button);
    static void LevelTutor(int level, int step);
    static void SkipSuperBoomClick(int level);
    static void FieldMove(int level, int movesSpent, int chipType, String combination);

    // --- What it asks about the player ---

    static inline ModelCall<bool()> WasRegisteredInThisRun;
    enum class League { Unknown, NotJoined, Joined, Running };
    static inline ModelCall<League()> GetLeague;

private:
    std::string _lastWindow;
    Json _lastWindowParams;
};
