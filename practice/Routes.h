/*
 * Ties a verb and a path to the function that answers. Both kinds of handler end as one
 * std::function: an Answer's result is printed into a Reply with status 200, a Page is stored
 * unwrapped.
 */
#pragma once

#include "practice/answers/Answers.h"

#include <functional>

namespace practice {

enum Access { Open, Signed };

struct Route {
    const char *verb, *path;
    Access access;
    std::function<Reply(Call&)> answer;

    Route(const char* verb, const char* path, Access access, Answer* answer)
        : verb(verb), path(path), access(access), answer([answer](Call& call) {
              return Reply{200, print(answer(call))};
          }) {}
    Route(const char* verb, const char* path, Access access, Page* page)
        : verb(verb), path(path), access(access), answer(page) {}
};

extern const std::vector<Route> routes;

} // namespace practice
