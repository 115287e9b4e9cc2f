void Paint(inout Skin skin) { skin.colour = 1; }
