#pragma once

#include "core/UpCall.h"
#include "engine/core/Counted.h"
#include "net/ServerLogsParams.h"

#include <string>
#include <vector>

/// Reports events in the game to the server, for its statistics. An event is a short name with parameters.
/// Events are written into the journal, so they can wait for a connection.
class ServerLogs : public Counted {
public:
    using String = const std::string&;
    static constexpr const char *WIN_OPEN = "winOpen", *WIN_CLOSE = "winClose", *START_BUY = "startBuy",
                                *SAVES_LOGS_OCCUPIED_SPACE = "files_mem";

    /// Reports one event: `SendLog("ad", Json::Map{{"stat", "rewarded"}})`.
    static void SendLog(String event, Json parameters = {});

    // --- Windows: WindowsController reports each that opens or closes ---

    static void OnWindowOpen(String className, const ServerLogsParams& params);
    static void OnWindowClose(const ServerLogsParams& params);
    /// Returns the `ClassName` of the window that was opened last; "" before the first window.
    static std::string GetLastWindow();
    /// The parameters with which the last opened window was reported; null before the first window.
    static Json GetLastWindowParams();

    // --- Loading and connecting ---

    static void LoadGame();
    static void SavesLogsOccupiedSpace();
    static void LoadGameProgress(String step);
    static void StartLoadingProfile(String path);
    static void CantLoadProfile(String error);
    static void SocketConnect();
    /// Reports that a push connection is down. `reason` is the number of the reason, or negative if the
    /// reason has no number.
    static void SocketDisconnect(int reason);

    // --- Accounts and friends ---

    static void SocialConnect(String network);
    /// Reports that the player has accepted the terms (`button` is "accept"), or has opened the terms of use
    /// ("term") or the privacy policy ("policy").
    static void GDPRClick(String button);
    static void InviteSuccessFromLocation(String place);
    static void ShareSuccess();
    static void OnFriendsLoadError(String message);
    static void SendRatingsTab(String tab, const Json::List& params = {});
    /// Reports by which advert the player has found the game, and returns the parameters that were sent.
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

    // --- What new players do. Callers needn't check the level: only the first three levels are reported. ---

    /// Values for `button`: the main button of a window, and the cross that closes the window.
    static constexpr const char *Continue = "cnt", *Close = "close";

    static void StartLevelClick(int level, String button);
    static void WinLevelClick(int level, String button);
    static void StarsClick(int level, String button);
    /// Reports a tap in the tasks window, and the tab with which the window opens. `button` is `Close`, or
    /// "tab_" with the number of a tab.
    static void TasksClick(int level, String button);
    static void QuestClick(int level, int locationId, int questId);
    static void ZonesClick(int level);
    static void MenuSliderClick(int level, int button);
    static void LevelTutor(int level, int step);
    static void SkipSuperBoomClick(int level);
    static void FieldMove(int level, int movesSpent, int chipType, String combination);

    // --- Questions about the player, which the player's model answers ---

    static inline ModelCall<bool()> WasRegisteredInThisRun;
    enum class League { Unknown, NotJoined, Joined, Running };
    static inline ModelCall<League()> GetLeague;

private:
    std::string _lastWindow;
    Json _lastWindowParams;
};
