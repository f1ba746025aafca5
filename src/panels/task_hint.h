#pragma once

class ClientInstance;
class DrawSurface;

/// The hand that shows a new player what to touch next.
class TaskHint {
public:
    explicit TaskHint(ClientInstance& instance) : client(instance) {}

    void updateTaskHint();
    void paintTaskHint(DrawSurface& g);

    // task_hint_target.cpp: what to point at, by task and step
    bool isTaskStep(int taskId, int step) const;
    void chooseHintTarget();
    void updateFocusNpc();
    void pointAtPopup(int index);
    void pointAtMarkedMonster();
    bool pointAtOwnDrop();  ///< false when there is none
    void paintHintArrow(DrawSurface& g);

    ClientInstance& client;
    int hintX = 0;
    int hintY = 0;
    bool hintInWorld = false;  ///< world pixels, not screen pixels
    int hintStyle = 0;         ///< 0 one tap, 1 double tap
    int hintStepCount = 0;
    bool hintAnimating = false;
    bool hintHandShown = false;
    bool hintMirrored = false;
    bool hintGlow = false;
    bool hintOn = false;

private:
    void stepTap();

    // task_hint_target.cpp
    void guideFirstTask(int step);
    void guideSecondTask(int step);
    void guidePanelTask(int taskId, int step);
    void guideToUpperExit(int step);
    void pointAt(int x, int y);
    void pointInWorld(int x, int y);
    void pointAtCloseButton();
    void pointAtMenuCommand();
    void pointAtTaskGoal();
    void hide();
};
