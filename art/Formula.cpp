/*
 * Works out the formulas, lists and ranges that stand in texts. filled() hands what lies between
 * two braces to a Formula, which computes while it reads: comparison() calls sum(), that calls
 * product(), that calls single(), and brackets and arguments lead back to comparison(). Between
 * these steps all values travel as text, so each operation reads its numbers with numberOf() and
 * puts the result back with written().
 */
#include "art/Formula.h"

#include "art/paint/Colour.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <regex>
#include <sstream>
#include <stdexcept>

namespace art {
namespace {

constexpr double degree = std::numbers::pi / 180;

std::string written(double number) {
    // A number under a millionth becomes 0 first, as a tiny negative one would otherwise end up as
    // "-0".
    std::string text = std::to_string(std::abs(number) < 1e-6 ? 0 : number);
    // std::to_string gives six decimals and thus a point, so 2.500000 becomes "2.5", and
    // 100.000000 becomes "100." and then "100" without losing its own zeros.
    text.erase(text.find_last_not_of('0') + 1);
    if (text.ends_with('.')) text.pop_back();
    return text;
}

double numberOf(const std::string& text) {
    char* end = nullptr;
    const double number = std::strtod(text.c_str(), &end);
    // strtod stops at the first character that it can't read, so "12px" leaves end at the p. An
    // empty text stops at its end too and needs its own test.
    if (text.empty() || *end) throw std::runtime_error("\"" + text + "\" is no number");
    return number;
}

// The same number from 0 to 1 for the same seed, and quite another one for the next.
double chance(double seed) {
    const double wild = std::sin(seed * 12.9898 + 78.233) * 43758.5453;
    // floor() rounds down, so negative numbers also land from 0 to 1: -2.3 gives -2.3 + 3 = 0.7.
    return wild - std::floor(wild);
}

// One formula. All values are texts, which are read as numbers or colours where those are needed.
class Formula {
public:
    Formula(const std::string& text, const Values& values, const Values& colours)
        : text_(text), values_(values), colours_(colours) {}

    std::string value() {
        std::string result = comparison();
        // Anything still unread after a whole comparison is an error, like the 2 in "{1 2}".
        if (next()) throw std::runtime_error("{" + text_ + "} is no formula");
        return result;
    }

private:
    char next() {
        while (text_[at_] == ' ') at_++;
        // At the end this reads the string's closing zero character, which fits no sign and so
        // ends the loops that look for one.
        return text_[at_];
    }
    // Moves on only if the sign is there; a failed try skips blanks at most, so signs can be tried
    // one after another.
    bool take(std::string_view sign) {
        next();
        if (text_.compare(at_, sign.size(), sign) != 0) return false;
        at_ += sign.size();
        return true;
    }
    void close() {
        if (!take(")")) throw std::runtime_error("{" + text_ + "} lacks a bracket");
    }

    std::string comparison() {
        const std::string left = sum();
        if (take("==")) return written(same(left, sum()));
        if (take("!=")) return written(!same(left, sum()));
        // The two-character signs must be tried before ">" and "<", which would take the first
        // half and leave "=" to sum().
        if (take(">=")) return written(numberOf(left) >= numberOf(sum()));
        if (take("<=")) return written(numberOf(left) <= numberOf(sum()));
        if (take(">")) return written(numberOf(left) > numberOf(sum()));
        if (take("<")) return written(numberOf(left) < numberOf(sum()));
        return left;
    }
    static bool same(const std::string& a, const std::string& b) {
        // Two texts that both start with a digit count as numbers, so "2" equals "2.0". The test
        // of the first character keeps words away from numberOf(), which would throw.
        return a == b || (std::isdigit(a[0]) && std::isdigit(b[0]) && numberOf(a) == numberOf(b));
    }

    std::string sum() {
        std::string result = product();
        // Going round in a loop works from left to right: 10 - 3 - 2 is 7 - 2 = 5. next() only
        // looks at the sign, so at_ has to be moved past it.
        for (char sign; (sign = next()) == '+' || sign == '-';) {
            at_++;
            result = written(numberOf(result) + numberOf(product()) * (sign == '+' ? 1 : -1));
        }
        return result;
    }

    std::string product() {
        std::string result = single();
        for (char sign; (sign = next()) == '*' || sign == '/' || sign == '%';) {
            at_++;
            const double a = numberOf(result), b = numberOf(single());
            // fmod() takes fractions and keeps the sign of the left side: 7.5 % 2 is 1.5, and -7 %
            // 3 is -1.
            result = written(sign == '*' ? a * b : sign == '/' ? a / b : std::fmod(a, b));
        }
        return result;
    }

    std::string single() {
        if (take("-")) return written(-numberOf(single()));
        if (take("(")) {
            std::string inner = comparison();
            close();
            return inner;
        }
        // The tries above have skipped the blanks, so this is where the quote or word itself
        // begins.
        const size_t start = at_;
        if (take("'")) {
            // For 'ab' at the start, at_ goes from 1 to 4, just behind the closing quote, and
            // substr(1, 2) gives ab.
            at_ = std::min(text_.find('\'', at_), text_.size() - 1) + 1;
            return text_.substr(start + 1, at_ - start - 2);
        }
        while (std::isalnum(text_[at_]) || text_[at_] == '_' || text_[at_] == '.' || text_[at_] == '#') at_++;
        const std::string word = text_.substr(start, at_ - start);
        if (word.empty()) throw std::runtime_error("{" + text_ + "} is no formula");
        // A bracket makes the word a function, even if a value has the same name. At least one
        // argument is read, so empty brackets throw.
        if (take("(")) {
            std::vector<std::string> arguments;
            do arguments.push_back(comparison());
            while (take(","));
            close();
            return call(word, arguments);
        }
        // A value goes before a colour of the same name. A colour stays a name here, and call()
        // looks up its code when a function needs it; numbers and codes with # pass as they are.
        if (values_.contains(word)) return values_.at(word);
        if (!std::isalpha(word[0]) || colours_.contains(word)) return word;
        throw std::runtime_error("nothing says what {" + word + "} is");
    }

    std::string call(const std::string& name, const std::vector<std::string>& arguments) const {
        auto text = [&](size_t i) {
            if (i >= arguments.size()) throw std::runtime_error(name + "() needs more in {" + text_ + "}");
            return arguments[i];
        };
        auto number = [&](size_t i) { return numberOf(text(i)); };
        auto colour = [&](size_t i) {
            return Colour::hex(colours_.contains(text(i)) ? colours_.at(text(i)) : text(i));
        };
        if (name == "sin") return written(std::sin(number(0) * degree));
        if (name == "cos") return written(std::cos(number(0) * degree));
        if (name == "abs") return written(std::abs(number(0)));
        if (name == "floor") return written(std::floor(number(0)));
        if (name == "min") return written(std::min(number(0), number(1)));
        if (name == "max") return written(std::max(number(0), number(1)));
        if (name == "chance") return written(chance(number(0)));
        // With pick(4, 'a', 'b', 'c') there are three choices, 4 % 3 is 1, and argument 2 is 'b'.
        // The max() keeps the divisor from being 0 when there are no choices, and text(1) then
        // throws.
        if (name == "pick")
            return text(
                1 + static_cast<size_t>(std::abs(number(0))) % std::max<size_t>(1, arguments.size() - 1));
        if (name == "lit") return colour(0).lit(number(1)).code();
        if (name == "dark") return colour(0).dark(number(1)).code();
        if (name == "fade") return colour(0).fade(number(1)).code();
        if (name == "mix") return mix(colour(0), colour(1), number(2)).code();
        throw std::runtime_error("there is no function " + name + "()");
    }

    const std::string text_;
    // These are references, so both maps must outlive the Formula.
    const Values &values_, &colours_;
    size_t at_ = 0;
};

} // namespace

std::string filled(const std::string& text, const Values& values, const Values& colours) {
    std::string result;
    size_t done = 0;
    for (size_t open; (open = text.find('{', done)) != std::string::npos;) {
        const size_t close = text.find('}', open);
        if (close == std::string::npos) throw std::runtime_error("a brace is never closed");
        result += text.substr(done, open - done);
        result += Formula(text.substr(open + 1, close - open - 1), values, colours).value();
        // done is the first character not yet copied. Results aren't searched for braces again, so
        // a value that contains some keeps them.
        done = close + 1;
    }
    return result + text.substr(done);
}

std::vector<std::string> listed(const std::string& list) {
    std::vector<std::string> items;
    if (const size_t dots = list.find(".."); dots != std::string::npos) {
        const std::string first = list.substr(0, dots);
        // A first number with a leading zero sets the width: "08..11" gives 08, 09, 10, 11, while
        // "8..11" pads nothing.
        const size_t width = first.starts_with('0') ? first.size() : 0;
        for (int i = numberOf(first), last = numberOf(list.substr(dots + 2)); i <= last; i++) {
            const std::string digits = std::to_string(i);
            // The min() keeps the unsigned difference from going below zero once a number has more
            // digits than the width.
            items.push_back(std::string(width - std::min(width, digits.size()), '0') + digits);
        }
    } else {
        std::istringstream rest(list);
        for (std::string item; std::getline(rest, item, ',');) items.push_back(item);
    }
    return items;
}

// A single item lies at 0, which also avoids dividing by zero; index 1 of 5 gives 0.25.
std::string shareOf(size_t index, size_t count) { return written(count < 2 ? 0 : index / (count - 1.0)); }

std::string along(const std::string& text, double share) {
    static const std::regex range(R"(-?\d+(\.\d+)?(\.\.-?\d+(\.\d+)?)+)");
    std::smatch found;
    if (text.find("..") == std::string::npos || !std::regex_search(text, found, range)) return text;
    std::vector<double> stops;
    // With ".." added at the end, the last stop is cut out in the same way as the others.
    const std::string all = found.str() + "..";
    for (size_t at = 0, end; (end = all.find("..", at)) != std::string::npos; at = end + 2)
        stops.push_back(numberOf(all.substr(at, end - at)));
    const double way = share * (stops.size() - 1);
    // For "0..40..0" at share 0.75, way is 1.5, leg is 1, and halfway from 40 to 0 is 20. At share
    // 1 the min() holds leg at the last pair, whose end is then reached.
    const size_t leg = std::min<size_t>(way, stops.size() - 2);
    return found.prefix().str() + written(std::lerp(stops[leg], stops[leg + 1], way - leg))
           + along(found.suffix(), share);
}

} // namespace art
