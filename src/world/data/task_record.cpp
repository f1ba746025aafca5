/*
 * Builds a task from its texts and counts, and splits name and description into lines as part of
 * construction. The display and the fonts of the client must therefore be ready before a task is
 * made.
 */
#include "world/data/task_record.h"

#include <utility>

#include "gfx/game_display.h"
#include "gfx/game_font.h"
#include "host/client_instance.h"

TaskRecord::TaskRecord(ClientInstance& client, int id, int step, const std::string& name,
                       const std::string& description, std::vector<std::string> texts,
                       std::vector<int> counts, int progress, std::vector<std::string> hints)
    : taskId(id),
      stepIndex(step),
      count(progress),
      stepCounts(std::move(counts)),
      stepTexts(std::move(texts)),
      stepHints(std::move(hints)) {
    constexpr int nameFont = 6, descriptionFont = 10, margin = 20;
    // Both texts share this width, so a panel of 200 leaves 180; each is measured with its own
    // font.
    const int width = client.display->panelWidth - margin;
    nameLines = client.fonts->font(nameFont).splitToLines(name, width);
    descriptionLines = client.fonts->font(descriptionFont).splitToLines(description, width);
}
