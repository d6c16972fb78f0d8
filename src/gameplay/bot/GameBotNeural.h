#pragma once

#include "engine/net/HttpRequest.h"
#include "gameplay/board/CombinationFinder.h"
#include "gameplay/bot/GameBot.h"

/// The answer of the prediction service that gives a score to every move.
struct GameBotNeuralMoveData {
    std::string MoveEfficiencyArrayString;
    int TopMove = 0;
    RECORD(GameBotNeuralMoveData);

    /// The score of each move, by the move's number. Throws if the list of scores can't be read.
    std::vector<float> MoveEfficiencyArray() const;
};

/// A bot that lets a prediction service on a developer's machine choose its moves. The service gives a score
/// to every move. The run ends with an error if the service can't be reached, fails three times in a row, or
/// sends scores that can't be read.
class GameBotNeural : public GameBot {
public:
    /// The ports of three prediction services.
    static inline int EasyPort = 8102, MediumPort = 8104, HardPort = 8103;
    static inline int CurrentNeuralPort = MediumPort;
    static inline std::string Host = "127.0.0.1";
    static inline double SecondsToAnswer = 30;
    /// The address of a prediction service on the local network, with a placeholder for the host. The bots
    /// don't use it.
    static constexpr const char* LAN_PREDICT_URL = "http://{}:8000/predict?position=";

    using GameBot::GameBot;
    BotEnum Type() const override { return BotEnum::Neural; }
    Promise<Candidate> GetBestMoveCandidate() override;

protected:
    /// The moves' numbers, the best move first.
    using Ranking = std::vector<int>;

    virtual std::string Name() const { return "BotNeural"; }
    virtual std::string URL() const;
    virtual HttpRequest Request() const;
    /// Reads the moves from the service's answer. Throws if the answer can't be read.
    virtual Ranking ReadAnswer(const std::string& text) const;
    /// The possible move with this number, or null if there is none. The reason is then logged.
    virtual const Combination* FindMove(int index, const CombinationFinder::Found& moves) const;

    std::string TAG() const { return "[" + Name() + "]"; }

private:
    Promise<Ranking> GetMoveDataIterations();
    Promise<std::string> GetMoveData();
};

/// A bot whose prediction service gets a BotDataNeuralMatrix, and answers with a list of moves, the best
/// first.
class GameBotNeuralMatrix : public GameBotNeural {
public:
    static inline int Port = 8200;

    using GameBotNeural::GameBotNeural;
    BotEnum Type() const override { return BotEnum::NeuralMatrix; }

protected:
    std::string Name() const override { return "BotNeuralMatrix"; }
    std::string URL() const override;
    HttpRequest Request() const override;
    Ranking ReadAnswer(const std::string& text) const override;
    const Combination* FindMove(int index, const CombinationFinder::Found& moves) const override;
};
