// One triangle over the whole picture, behind everything.
uniform vec4 uCorner;
uniform vec3 uRight;
uniform vec3 uUp;
uniform vec3 uForward;
out vec3 vDirection;

void main()
{
    vec2 place = vec2(gl_VertexID == 1 ? 3.0 : -1.0, gl_VertexID == 2 ? 3.0 : -1.0);
    vDirection = uForward + uRight * place.x + uUp * place.y;
    gl_Position = vec4(place, 0.99999, 1.0);
}
