#include "foundation/Currencies.h"

const OrderedMap<std::string, Currencies::Sign>& Currencies::Info() {
    static const OrderedMap<std::string, Sign> info{
        {"USD", {"$", true}},     {"SGD", {"S$", true}},   {"RON", {"LEU", false}}, {"EUR", {"€", true}},
        {"TRY", {"TL", false}},   {"SEK", {"kr", false}},  {"ZAR", {"R", true}},    {"BHD", {"BD", true}},
        {"CHF", {"Fr.", false}},  {"NIO", {"C$", true}},   {"JPY", {"¥", true}},    {"ISK", {"kr", false}},
        {"TWD", {"NT$", true}},   {"NZD", {"NZ$", true}},  {"CZK", {"Kč", false}},  {"AUD", {"A$", true}},
        {"THB", {"฿", true}},     {"BOB", {"Bs", true}},   {"BRL", {"R$", true}},   {"MXN", {"Mex$", true}},
        {"ILS", {"₪", true}},     {"JOD", {"JD", true}},   {"HNL", {"L", true}},    {"MOP", {"MOP$", true}},
        {"COP", {"COL$", true}},  {"UYU", {"$U", true}},   {"CRC", {"₡", true}},    {"DKK", {"kr", false}},
        {"QAR", {"QR", true}},    {"PYG", {"₲", true}},    {"EGP", {"E£", true}},   {"CAD", {"C$", true}},
        {"LVL", {"Ls", true}},    {"INR", {"₹", true}},    {"LTL", {"Lt", false}},  {"KRW", {"₩", true}},
        {"GTQ", {"Q", true}},     {"AED", {"AED", false}}, {"VEF", {"Bs", true}},   {"SAR", {"SR", true}},
        {"NOK", {"kr", false}},   {"UAH", {"₴", true}},    {"DOP", {"RD$", true}},  {"CNY", {"¥", true}},
        {"BGN", {"лв", false}},   {"ARS", {"AR$", true}},  {"PLN", {"zł", false}},  {"GBP", {"£", true}},
        {"PEN", {"S/", true}},    {"PHP", {"₱", true}},    {"VND", {"₫", false}},   {"RUB", {"pyб", false}},
        {"RSD", {"din.", false}}, {"HUF", {"Ft", false}},  {"MYR", {"RM", true}},   {"CLP", {"CLP$", true}},
        {"HRK", {"kn", false}},   {"IDR", {"Rp", true}},   {"HKD", {"HK$", true}},
    };
    return info;
}
