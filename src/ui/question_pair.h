#pragma once

/// What a yes/no question carries back to the server.
struct QuestionPair {
    int first = 0;
    int second = 0;
};
