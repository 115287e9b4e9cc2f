// Streaks of hair, which lean away from where their wearer goes.
uniform vec4 _MotionVector;  // metres of the last steps: along x, z and y

void Paint(inout Skin skin) {
  vec3 root = skin.point + _MotionVector.xzy * (.6 + length(skin.point.yz));
  float tuft = sin(atan(root.y, root.z) * 22. + sin(root.x * 9.) * 2.5) * sin(root.x * 14.);
  skin.color.a *= smoothstep(0., .5, tuft);
  skin.gloss = 0.;
}
