#pragma once

class ClientInstance;
class DrawSurface;

/// Cuts what is painted next to the ground at a point, so that no shadow and no footprint hangs over an edge.
void clipToGround(ClientInstance& client, DrawSurface& g, int groundX, int groundY);
/// Back to the whole view of the world.
void clipToView(ClientInstance& client, DrawSurface& g);
/// On some maps the ground isn't made of tiles that tell its edges.
bool hasGroundEdges(int mapId);
